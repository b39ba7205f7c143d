import type { Cadence } from '#core/records/lead.ts';
import type { ServiceResult } from '#core/records/result.ts';
import { confirmMails } from './confirmMails.ts';
import { type StepRow, toRow } from './mergeSteps.ts';
import { asSaved, loadSteps, saveSteps } from './savedSteps.ts';

/** A step that was taken out of a sequence, with those that stood above it. */
interface RemovedStep {
  readonly row: StepRow;
  readonly above: readonly StepRow[];
}

/** The steps with a removed one in its place again. */
export function withRemoved(rows: readonly StepRow[], { row, above }: RemovedStep): readonly StepRow[] {
  const isSame = (one: StepRow, other: StepRow) =>
    one.key === other.key || (one.id !== undefined && one.id === other.id);
  if (rows.some((one) => isSame(one, row))) return rows;
  return rows.toSpliced(rows.findLastIndex((one) => above.some((other) => isSame(one, other))) + 1, 0, row);
}

/** For when its sequence is no longer open: the server gets it back, unless it still has it. */
export async function putBack(
  id: Cadence['id'],
  removed: RemovedStep,
  isAgreed = false,
): Promise<ServiceResult<object>> {
  const newest = await loadSteps(id);
  if (!newest.success) return newest;
  const rows = newest.steps.map((step) => toRow(step));
  const wanted = withRemoved(rows, removed);
  if (wanted === rows) return newest;
  const asked = isAgreed ? undefined : await confirmMails(newest, asSaved(wanted));
  return asked === 'agreed' ? putBack(id, removed, true) : (asked ?? saveSteps(id, wanted));
}
