import { registerPersonalState } from '#core/session/personalState.ts';
import { SharedMap } from '#core/store/SharedMap.ts';

/** What was typed into a timer's note and is not saved yet. */
export interface NoteDraft {
  readonly text: string;
  /** What the stored note said when this was typed. */
  readonly from: string;
  /** What was last sent of it, which may be stored by now. */
  readonly sent?: string;
  /** Resolves to whether it is saved; none while nobody tries. */
  readonly saving?: Promise<boolean>;
  readonly hasFailed?: boolean;
}

/** By the timer's id. They outlive the cards, so that nothing typed is lost with the drawer or the connection. */
export const noteDrafts = new SharedMap<NoteDraft>();
registerPersonalState(noteDrafts.clear);

// A closing window saves its notes. Where that cannot succeed, the browser asks first.
window.addEventListener('beforeunload', (event) => {
  const isLost = (draft: NoteDraft | undefined) => draft && (draft.hasFailed || !navigator.onLine);
  if ([...noteDrafts.now().values()].some(isLost)) event.preventDefault();
});

const linesOf = (text: string) => (text.trim() ? text.split('\n').map((line) => line.trimEnd()) : []);

/** The typed text, with the lines that the stored note got at its end meanwhile, such as the message of a commit. */
export function withNewLines({ text, from, sent = from }: NoteDraft, stored: string): string {
  const now = linesOf(stored.trimEnd());
  const known = [from, sent]
    .map((note) => linesOf(note.trimEnd()))
    .filter((lines) => lines.every((line, at) => line === now[at]))
    .map((lines) => lines.length);
  const added = known.length > 0 ? now.slice(Math.max(...known)) : [];
  return added.length > 0 ? [...linesOf(text.trimEnd()), ...added].join('\n') : text;
}
