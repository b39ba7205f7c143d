import { createOnce, keptAsText, type Unanswered } from '#core/api/createOnce.ts';
import type { Cadence } from '#core/records/lead.ts';
import type { ServiceResult } from '#core/records/result.ts';
import { createCadence, listCadences, updateCadence } from '#core/services/sequences.ts';

interface NewSequence {
  readonly name: string;
  /** What there was before. */
  readonly known: readonly Cadence['id'][];
}

/**
 * Makes one sequence, however often somebody has to try: after a lost answer it first looks whether the sequence is there, and
 * gives it a corrected name.
 */
export async function createSequenceOnce(
  name: string,
  kept: Unanswered<string>,
): Promise<ServiceResult<{ cadence: Cadence }>> {
  const now = await listCadences(new AbortController().signal); // with one it shares no older answer
  if (!now.success) return now;
  const create = createOnce<NewSequence, { cadence: Cadence }>(
    (sent) => createCadence(sent.name),
    async (unanswered) => {
      const made = now.cadences.find((one) => one.name === unanswered.name && !unanswered.known.includes(one.id));
      if (!made) return undefined;
      const renamed = name === made.name ? now : await updateCadence(made.id, { name });
      return renamed.success ? { success: true, cadence: { ...made, name } } : renamed;
    },
    keptAsText(kept),
  );
  return (await create({ name, known: now.cadences.map(({ id }) => id) })).answer;
}
