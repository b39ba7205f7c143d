import { isStillThere } from '#core/api/isStillThere.ts';
import { isUnanswered } from '#core/api/isUnanswered.ts';
import { expenseEdits } from '#core/expenses/expenseEdits.ts';
import { newestExpense } from '#core/expenses/newestExpense.ts';
import { placeOfNote } from '#core/expenses/saveExpenseNote.ts';
import { warnOfEndingItems } from '#core/invoices/warnOfEndingItems.ts';
import { sameId } from '#core/lib/sameId.ts';
import { formatDisplayDate } from '#core/lib/time.ts';
import type { Expense } from '#core/records/expense.ts';
import { deleteExpense } from '#core/services/expenses.ts';
import { inOwnTurn } from '#core/session/inOwnTurn.ts';
import { typedText } from '#core/session/typedText.ts';
import { placeOf } from '#core/session/unsentKinds.ts';
import { confirmed } from '#ui/dialogs/confirmed.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import { nameOfExpense } from '../nameOfExpense.ts';
import { reloadIfStale } from './reloadIfStale.ts';

interface Amounts {
  readonly cost: string;
  /** None when clients were billed nothing of it. */
  readonly billed: string | undefined;
}

/** Deletes an expense, once the person has read which one it is. Resolves to whether it is gone. */
export async function removeExpense(expense: Expense, { cost, billed }: Amounts): Promise<boolean> {
  const { id, report_at } = expense;
  const isSure = await confirmed({
    title: `Delete this expense (${cost.replace('$', '')})?`,
    message: [
      `“${nameOfExpense(expense)}”, ${formatDisplayDate(report_at)}.`,
      billed && `Clients were billed ${billed} of it, which stays on their invoices.`,
      'This cannot be undone.',
    ]
      .filter(Boolean)
      .join(' '),
    warning: warnOfEndingItems(({ amortizes_expense_id }) => sameId(amortizes_expense_id, id)),
  });
  if (!isSure) return false;
  const deletion = expenseEdits.addEdit(id, {}); // until then lists can't know whether the server still counts it
  const answer = await inOwnTurn(`expense ${id}`, () => deleteExpense(id));
  const stays = isStillThere(answer) && !(isUnanswered(answer) && (await isDeleted(id)));
  deletion.remove();
  if (stays) {
    toastFailure(answer, 'Delete failed.');
    reloadIfStale(answer);
    return false;
  }
  typedText.forget(placeOfNote(id));
  typedText.forget(placeOf('expenseLine', id));
  toastSuccess('Expense deleted.');
  return true;
}

/** The server may have done it, and only its answer be lost. */
async function isDeleted(id: Expense['id']): Promise<boolean> {
  const newest = await newestExpense(id);
  return !newest.success && newest.status === 404;
}
