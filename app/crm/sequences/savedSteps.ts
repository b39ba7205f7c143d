import { ownRefusal } from '#core/api/ownRefusal.ts';
import { newestSequences } from '#core/crm/newestSequences.ts';
import type { Cadence, CadenceStep } from '#core/records/lead.ts';
import type { ServiceResult } from '#core/records/result.ts';
import { saveCadenceSteps } from '#core/services/sequences.ts';
import type { StepRow } from './mergeSteps.ts';
import { sortSteps } from './sortSteps.ts';

/** A sequence as the server has it now. */
export interface StoredSteps {
  readonly sequence: Cadence;
  readonly steps: readonly CadenceStep[];
}

/** The steps are saved whole, so a list that isn't complete is none. */
export async function loadSteps(id: Cadence['id']): Promise<ServiceResult<StoredSteps>> {
  const answer = await newestSequences();
  if (!answer.success) return answer;
  const sequence = answer.cadences.find((one) => one.id === id);
  if (!sequence) return ownRefusal('Somebody has deleted this sequence.');
  return sequence.steps ? { success: true, sequence, steps: sequence.steps } : ownRefusal(UNREADABLE);
}

export const UNREADABLE = "Some steps of this sequence couldn't be read, so it can't be edited here.";

export const saveSteps = (id: Cadence['id'], rows: readonly StepRow[]) =>
  saveCadenceSteps(
    id,
    asSaved(rows).map(({ key: _key, ...step }) => step),
  );

/** In the order of their days. Nothing comes before the first one that could have got no answer. */
export const asSaved = (rows: readonly StepRow[]): readonly StepRow[] =>
  sortSteps(rows).map((row, at) => (at === 0 && row.is_fallback ? { ...row, is_fallback: false } : row));
