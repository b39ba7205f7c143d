import { parseInertly, stripPendingInlineImages } from '#core/lib/html.ts';
import { isSameDescription } from '#core/lib/sameDescription.ts';
import type { ServiceResult } from '#core/records/result.ts';
import { getTodayNote, saveTodayNote } from '#core/services/todayNote.ts';
import { inOwnTurn } from '#core/session/inOwnTurn.ts';
import { typedText } from '#core/session/typedText.ts';
import { type UnsentText, unsentTexts } from '#core/session/unsentTexts.ts';
import type { AppStore } from '#core/store/createAppStore.ts';
import { mergeNote } from '../../timers/notes/mergeNote.ts';
import { TODAY_NOTE } from './notePlace.ts';

/** Brings the note up to date. What is typed lies over it. */
export async function loadTodayNote(store: AppStore, signal?: AbortSignal): ReturnType<typeof getTodayNote> {
  // After the saves that are under way: an older note would show for a moment.
  return inOwnTurn(TODAY_NOTE, async () => {
    const answer = await getTodayNote();
    if (answer.success && !signal?.aborted) store.setItem('todayNote', answer.notes);
    return answer;
  });
}

/** To be called at every key press. */
export function typeTodayNote(store: AppStore, html: string): void {
  typedText.type(TODAY_NOTE, isSameDescription(html, '') ? '' : html, store.now().todayNote);
}

/** Saves what is typed into the note, together with what another window or machine has made of it since. */
export function saveTypedNote(store: AppStore): Promise<ServiceResult<object>> {
  return inOwnTurn(TODAY_NOTE, async () => {
    if (!unsentTexts.now().has(TODAY_NOTE)) return { success: true };
    const newest = await getTodayNote();
    if (!newest.success) return newest;
    const typed = unsentTexts.now().get(TODAY_NOTE);
    if (!typed) return { success: true };
    const { html: text, stripped } = stripPendingInlineImages(typed.text);
    const notes = mergeTyped({ ...typed, text }, newest.notes);
    if (notes !== newest.notes) {
      unsentTexts.keep(TODAY_NOTE, { sent: text });
      const answer = await saveTodayNote(notes);
      if (!answer.success) return answer;
    }
    store.setItem('todayNote', notes);
    // A picture that is still uploaded follows once it is there. Whatever was typed meanwhile stands on what was sent.
    if (stripped === 0) unsentTexts.remove(TODAY_NOTE, typed.text);
    unsentTexts.keep(TODAY_NOTE, { from: text, sent: undefined });
    return { success: true };
  });
}

/** The note as typed, with the paragraphs that it got elsewhere. */
function mergeTyped({ text, from = '', sent = from }: UnsentText, stored: string): string {
  if ([from, sent, text].some((known) => isSameDescription(known, stored))) return text;
  const merged = mergeNote({ text: toLines(text), from: toLines(from), sent: toLines(sent) }, toLines(stored));
  return merged.replaceAll('\n', '');
}

/** Markup with a line for each block, whatever line breaks are in it. */
function toLines(html: string): string {
  const blocks = Array.from(parseInertly(html).children, ({ outerHTML }) => outerHTML.replaceAll('\n', '&#10;'));
  return blocks.join('\n');
}
