import { useState, useSyncExternalStore } from 'react';
import type { Commitment } from '#core/records/planning.ts';
import { placeOf } from '#core/session/unsentKinds.ts';
import { type UnsentText, unsentTexts } from '#core/session/unsentTexts.ts';
import type { CommitmentPreFill } from '#core/store/state.ts';
import { addPreFill } from './composerText.ts';

export interface Written {
  readonly text: string;
  /** "YYYY-MM-DD" or "YYYY-MM-DD HH:mm:ss"; empty for none. */
  readonly due: string;
}

/** Where the unsent text of a commitment is kept. */
export const writtenPlace = (existing: Pick<Commitment, 'id'> | null, place: string) =>
  placeOf('commitment', existing?.id ?? 'new', place);

/** What was written below a commitment that went out. */
export const writtenSince = ({ text, due }: Written, sent: Written): Written => ({
  text: `${text}\n`.startsWith(`${sent.text}\n`) ? text.slice(sent.text.length).trimStart() : text,
  due: due === sent.due ? '' : due,
});

/** A commitment under the pen. What was written in a place and not sent is found there again, whatever became of it. */
export function useWrittenCommitment(place: string, existing: Commitment | null) {
  const kept = useSyncExternalStore(unsentTexts.subscribe, () => unsentTexts.now().get(place));
  const [saved, setSaved] = useState<Written>();
  const start = saved ?? { text: existing?.description ?? '', due: existing?.due_date ?? '' };
  const read = (unsent: UnsentText | undefined): Written =>
    unsent ? { text: unsent.text, due: String(unsent.data?.['due'] ?? start.due) } : start;
  const now = () => read(unsentTexts.now().get(place));

  const change = (changes: Partial<Written>) => {
    const { text, due } = { ...now(), ...changes };
    const isFirst = existing && !unsentTexts.now().has(place);
    if (text === start.text && due === start.due) unsentTexts.remove(place);
    else {
      unsentTexts.keep(place, {
        text,
        ...(isFirst && { from: start.text }),
        ...(changes.due !== undefined && { data: { due } }),
      });
    }
  };
  return {
    ...read(kept),
    now,
    change,
    /** The last request without an answer. */
    sent: unsentTexts.sent(place),
    /** Adds links to what it is about. They replace those of the last time if nothing was written since. */
    preFill(about: Partial<CommitmentPreFill>) {
      const { text } = now();
      const isUntouched = text === unsentTexts.now().get(place)?.from;
      const filled = addPreFill(isUntouched ? '' : text, about);
      if (filled) unsentTexts.keep(place, { text: filled, ...((isUntouched || !text) && { from: filled }) });
    },
    /** The server has `sent`. What was written since then stays. */
    endSent(sent: Written) {
      const { text, due } = now();
      if (existing) {
        setSaved(sent);
        if (text === sent.text && due === sent.due) unsentTexts.remove(place);
        else unsentTexts.keep(place, { from: sent.text });
      } else {
        change(writtenSince({ text, due }, sent));
      }
    },
  };
}
