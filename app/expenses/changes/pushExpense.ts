import type { Expense } from '#core/records/expense.ts';
import { pushExpenseToQuickBooks } from '#core/services/quickBooks.ts';
import { inOwnTurn } from '#core/session/inOwnTurn.ts';
import { confirmed } from '#ui/dialogs/confirmed.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import { nameOfExpense } from '../nameOfExpense.ts';

/** How an expense is sorted, as people call it. */
interface Named {
  readonly kind: string;
  readonly client: string | undefined;
}

/** Writes how an expense is sorted into QuickBooks, when its last change is saved. What stood there is gone then, so it asks first. */
export async function pushExpense(expense: Expense, { kind, client }: Named): Promise<void> {
  const { id } = expense;
  const isMeant = await confirmed({
    title: 'Push this expense to QuickBooks?',
    message: `“${nameOfExpense(expense)}” gets the account for ${kind}${client ? ` and the customer ${client}` : ''} there, in place of what it has. This cannot be undone.`,
    confirmLabel: 'Push',
    danger: false,
  });
  if (!isMeant) return;
  const answer = await inOwnTurn(`expense ${id}`, () => pushExpenseToQuickBooks(id));
  if (answer.success) toastSuccess(answer.message || 'Pushed to QB.');
  else toastFailure(answer, 'Push failed.');
}
