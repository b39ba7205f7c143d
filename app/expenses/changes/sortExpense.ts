import { isUnanswered } from '#core/api/isUnanswered.ts';
import { expenseEdits } from '#core/expenses/expenseEdits.ts';
import { takeExpenses } from '#core/expenses/expenseLists.ts';
import { newestExpense } from '#core/expenses/newestExpense.ts';
import type { Expense } from '#core/records/expense.ts';
import type { ServiceResult } from '#core/records/result.ts';
import { reloadIfStale } from './reloadIfStale.ts';
import { isSortedAs, type Sorting } from './sorting.ts';

type Send = () => Promise<ServiceResult<{ readonly expense?: Expense }>>;
type Saved = ServiceResult<{ readonly expense: Expense }>;

/**
 * Sorts an expense: at once on the screen, and on the server when earlier changes of it have their answers. A refusal takes
 * this change back and no other; the caller tells of it. Gives the expense as the server has it then.
 */
export async function sortExpense(expense: Expense, sorting: Sorting, send: Send): Promise<Saved> {
  const answer = await expenseEdits.addEdit(expense.id, sorting).save(
    async () => withCategoryName(await sendOrLook(expense, sorting, send), expense, sorting),
    (saved) => takeExpenses([saved.expense]),
  );
  reloadIfStale(answer);
  return answer;
}

/** The answer may have the id of a category alone: where it was just chosen, or made, its name is known here. */
function withCategoryName(answer: Saved, expense: Expense, sorting: Sorting): Saved {
  if (!answer.success || !answer.expense.category_id || answer.expense.category_name) return answer;
  const { category_name = null } = answer.expense.category_id === expense.category_id ? expense : sorting;
  return { ...answer, expense: { ...answer.expense, category_name } };
}

/** Where no answer comes, or one without the expense, the server is asked what it has. */
async function sendOrLook(expense: Expense, sorting: Sorting, send: Send): Promise<Saved> {
  const answer = await send();
  if (answer.success && answer.expense) return { success: true, expense: answer.expense };
  if (!answer.success && !isUnanswered(answer)) return answer;
  const newest = await newestExpense(expense.id);
  if (newest.success && (answer.success || isSortedAs(newest.expense, sorting))) return newest;
  return answer.success ? { success: true, expense: { ...expense, ...sorting } } : answer;
}
