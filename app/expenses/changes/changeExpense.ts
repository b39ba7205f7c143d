import { isUnanswered } from '#core/api/isUnanswered.ts';
import { expenseEdits } from '#core/expenses/expenseEdits.ts';
import { takeExpenses } from '#core/expenses/expenseLists.ts';
import { newestExpense } from '#core/expenses/newestExpense.ts';
import type { Expense } from '#core/records/expense.ts';
import type { ServiceResult } from '#core/records/result.ts';
import { type ExpenseChanges, updateExpense } from '#core/services/expenses.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { isSortedAs, type Sorting } from './sorting.ts';

/**
 * Sorts an expense: at once on the screen, and on the server when earlier changes of it have their answers. A refusal takes
 * this change back and no other, and is told. Resolves to the expense as the server has it then, if it was saved.
 */
export async function changeExpense(
  expense: Expense,
  changes: ExpenseChanges,
  sorting: Sorting,
): Promise<Expense | undefined> {
  const answer = await expenseEdits.addEdit(expense.id, sorting).save(
    () => send(expense, changes, sorting),
    (saved) => takeExpenses([saved.expense]),
  );
  if (answer.success) return answer.expense;
  toastFailure(answer, 'Save failed');
  return undefined;
}

/** Where no answer comes, or one without the expense, the server is asked what it has. */
async function send(
  expense: Expense,
  changes: ExpenseChanges,
  sorting: Sorting,
): Promise<ServiceResult<{ expense: Expense }>> {
  const answer = await updateExpense(expense.id, changes);
  if (answer.success && answer.expense) return { success: true, expense: answer.expense };
  if (!answer.success && !isUnanswered(answer)) return answer;
  const newest = await newestExpense(expense.id);
  if (newest.success && (answer.success || isSortedAs(newest.expense, sorting))) return newest;
  return answer.success ? { success: true, expense: { ...expense, ...sorting } } : answer;
}
