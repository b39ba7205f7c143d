import type { Expense } from '#core/records/expense.ts';
import { pushExpenseToQuickBooks } from '#core/services/quickBooks.ts';
import { inOwnTurn } from '#core/session/inOwnTurn.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';

/** Writes how an expense is sorted into QuickBooks, when its last change is saved. */
export async function pushExpense({ id }: Expense): Promise<void> {
  const answer = await inOwnTurn(`expense ${id}`, () => pushExpenseToQuickBooks(id));
  if (answer.success) toastSuccess(answer.message || 'Pushed to QB.');
  else toastFailure(answer, 'Push failed.');
}
