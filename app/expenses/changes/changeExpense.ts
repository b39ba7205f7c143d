import type { Expense } from '#core/records/expense.ts';
import { type ExpenseChanges, updateExpense } from '#core/services/expenses.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { sortExpense } from './sortExpense.ts';
import type { Sorting } from './sorting.ts';

/** Changes how an expense is sorted, and tells of a refusal. Resolves to the expense as it was saved, if it was. */
export async function changeExpense(
  expense: Expense,
  changes: ExpenseChanges,
  sorting: Sorting,
): Promise<Expense | undefined> {
  const answer = await sortExpense(expense, sorting, () => updateExpense(expense.id, changes));
  if (answer.success) return answer.expense;
  toastFailure(answer, 'Save failed');
  return undefined;
}
