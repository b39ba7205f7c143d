/*
 * Reports a finished sorting step and, where it changed something, lets the person take it back.
 * Undoing first loads the expenses anew, lays unsaved edits over them and has `planUndo` decide
 * which may be restored. Each group that gets the same values back then goes through
 * `changeExpenses`, and refusals from all groups are told together at the end.
 */
import type { Refusals } from '#core/api/changeMany.ts';
import { expenseEdits } from '#core/expenses/expenseEdits.ts';
import { reloadExpenses } from '#core/expenses/expenseLists.ts';
import { bulkAssignExpenses } from '#core/services/expenses.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastError, toastSuccess, toastUndoable } from '#ui/toasts/toasts.ts';
import { changeExpenses } from './changeExpenses.ts';
import { loadNewest } from './loadNewest.ts';
import { planUndo, type SortedExpense } from './planUndo.ts';
import { isSortedAs } from './sorting.ts';
import { tellRefused } from './tellRefused.ts';

const NOT_UNDONE = "That couldn't be undone. Try again.";

/** Tells how expenses were sorted, and offers to give each back what it had. */
export function offerUndo(message: string, steps: readonly SortedExpense[]): void {
  // An expense that was already sorted this way has nothing to give back. If that holds for all of
  // them, the message appears without an undo.
  const changed = steps.filter(({ before, sorting }) => !isSortedAs(before, sorting));
  if (changed.length > 0) toastUndoable(message, () => undo(changed));
  else toastSuccess(message);
}

async function undo(steps: readonly SortedExpense[]): Promise<void> {
  const newest = await loadNewest(steps.map(({ before }) => before));
  // Without the newest state nobody can tell what was changed since, so nothing is sent.
  if (!newest.success) return toastFailure(newest, NOT_UNDONE);
  // What the person has chosen since then, and is still being saved, counts as well.
  const now = new Map([...newest.found].map(([id, expense]) => [id, expenseEdits.apply(id, expense)]));
  const { parts, changedSince } = planUndo(steps, now);
  const refusals: Refusals<number>[] = [];
  // The groups go one after another, and a refusal in one doesn't keep the next from being sent.
  for (const { expenses, changes, sorting } of parts) {
    const send = (ids: readonly number[]) => bulkAssignExpenses(ids, changes);
    refusals.push((await changeExpenses({ expenses, sortingOf: () => sorting, send })).refusals);
  }
  const refused = new Map(refusals.flatMap((each) => [...each]));
  tellRefused(refused, steps.length, NOT_UNDONE);
  if (changedSince > 0) toastError(changedText(changedSince, steps.length));
  if (refused.size === 0) reloadExpenses(); // filters may have left some out
}

function changedText(changed: number, all: number): string {
  // Comes first because a single changed expense also meets `changed === all`, which would give
  // the plural.
  if (all === 1) return 'The expense has been changed since.';
  if (changed === all) return 'The expenses have been changed since.';
  return `${changed} of ${all} expenses stay as they are: somebody has changed them since.`;
}
