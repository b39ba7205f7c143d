import { createOnce } from '#core/api/createOnce.ts';
import type { Cadence } from '#core/records/lead.ts';
import { createCadence, listCadences, updateCadence } from '#core/services/sequences.ts';

interface NewSequence {
  readonly name: string;
  /** What there was before. */
  readonly known: readonly Cadence['id'][];
}

/** After a lost answer the next try looks whether the sequence is there already; it takes a corrected name over. */
export const createSequenceOnce = () =>
  createOnce(
    ({ name }: NewSequence) => createCadence(name),
    async (unanswered, { name }) => {
      const answer = await listCadences(new AbortController().signal);
      if (!answer.success) return answer;
      const made = answer.cadences.find((one) => one.name === unanswered.name && !unanswered.known.includes(one.id));
      if (!made) return undefined;
      const renamed = name === made.name ? answer : await updateCadence(made.id, { name });
      return renamed.success ? { success: true, cadence: { ...made, name } } : renamed;
    },
  );
