import { useState } from 'react';
import { expenseEdits } from '#core/expenses/expenseEdits.ts';
import { reloadExpenses } from '#core/expenses/expenseLists.ts';
import type { Expense } from '#core/records/expense.ts';
import type { ServiceFailure } from '#core/records/result.ts';
import type { Selection } from '#ui/lists/useSelection.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { changeExpenses, type ManyExpenses } from '../changes/changeExpenses.ts';
import { offerUndo } from '../changes/offerUndo.ts';
import { tellRefused } from '../changes/tellRefused.ts';

export interface BulkStep extends Omit<ManyExpenses, 'expenses'> {
  /** Says what was done with that many. */
  readonly tell: (updated: number) => string;
  /** Stands for a refusal without a reason. */
  readonly failureText: string;
  readonly onDone: () => void;
}

/** Sorts the selected expenses, one step at a time. Those that were changed are selected no longer. */
export function useBulkStep(expenses: readonly Expense[], { select }: Selection<Expense['id']>) {
  const [isRunning, setIsRunning] = useState(false);

  /** Resolves to why none was changed, else to nothing. */
  const run = async ({ tell, failureText, onDone, ...step }: BulkStep): Promise<ServiceFailure | undefined> => {
    const before = expenses.map((expense) => expenseEdits.apply(expense.id, expense));
    setIsRunning(true);
    const { updated, refusals } = await changeExpenses({ ...step, expenses: before }).finally(() =>
      setIsRunning(false),
    );
    if (refusals.size === before.length) return refusals.values().next().value;
    tellRefused(refusals, before.length, failureText);
    const changed = before.filter(({ id }) => !refusals.has(id));
    offerUndo(
      tell(updated),
      changed.map((expense) => ({ before: expense, sorting: step.sortingOf(expense) })),
    );
    select(
      changed.map(({ id }) => id),
      false,
    );
    onDone();
    reloadExpenses(); // others may match the filters by now
    return undefined;
  };
  const runOrTell = async (step: BulkStep) => {
    const failure = await run(step);
    if (failure) toastFailure(failure, step.failureText);
  };
  return { run, runOrTell, isRunning };
}
