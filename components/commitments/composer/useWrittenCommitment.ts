import { useState, useSyncExternalStore } from 'react';
import type { Commitment } from '#core/records/planning.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';

interface Written {
  readonly text: string;
  /** "YYYY-MM-DD" or "YYYY-MM-DD HH:mm:ss"; empty for none. */
  readonly due: string;
}

/** Where the unsent text of a commitment is kept. */
export const writtenPlace = (existing: Pick<Commitment, 'id'> | null, place: string) =>
  `commitment ${existing?.id ?? 'new'}, ${place}`;

/** A commitment under the pen. What was written in a place and not sent is found there again, whatever became of it. */
export function useWrittenCommitment(place: string, existing: Commitment | null) {
  const kept = useSyncExternalStore(unsentTexts.subscribe, () => unsentTexts.now().get(place));
  const [saved, setSaved] = useState<Written>();
  const start = saved ?? { text: existing?.description ?? '', due: existing?.due_date ?? '' };
  const read = (unsent = kept): Written =>
    unsent ? { text: unsent.text, due: String(unsent.data?.['due'] ?? '') } : start;

  const change = (changes: Partial<Written>) => {
    const { text, due } = { ...read(unsentTexts.now().get(place)), ...changes };
    if (text === start.text && due === start.due) unsentTexts.remove(place);
    else unsentTexts.keep(place, { text, data: { due } });
  };
  return {
    ...read(),
    change,
    /** The server has `sent`. What was written since then stays. */
    endSent(sent: Written) {
      const { text, due } = read(unsentTexts.now().get(place));
      if (existing) {
        setSaved(sent);
        if (text === sent.text && due === sent.due) unsentTexts.remove(place);
      } else {
        change({
          text: text.startsWith(sent.text) ? text.slice(sent.text.length).trimStart() : text,
          due: due === sent.due ? '' : due,
        });
      }
    },
  };
}
