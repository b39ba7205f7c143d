/*
 * Makes a rule from how an expense is sorted, after the person has confirmed it. The request waits
 * for earlier changes of the same expense, then goes out only if the server still has the kind,
 * project and client that were shown. Any refusal, from the server or from this check, ends in one
 * failure toast; success reloads the lists, since the rule may have sorted other rows too.
 */
import { isUnanswered } from '#core/api/isUnanswered.ts';
import { NO_ANSWER } from '#core/api/noAnswer.ts';
import { ownRefusal } from '#core/api/ownRefusal.ts';
import { reloadExpenses, takeExpenses } from '#core/expenses/expenseLists.ts';
import { newestExpense } from '#core/expenses/newestExpense.ts';
import { counted } from '#core/lib/counted.ts';
import { listed } from '#core/lib/listed.ts';
import type { Expense } from '#core/records/expense.ts';
import { saveExpenseAsRule } from '#core/services/expenses.ts';
import { inOwnTurn } from '#core/session/inOwnTurn.ts';
import { confirmed } from '#ui/dialogs/confirmed.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import { reloadIfStale } from './reloadIfStale.ts';
import { isSortedAs } from './sorting.ts';

/** Sorts what comes from the expense's vendor as it is sorted, once the person has read what that `sets`: "the kind Resale". */
export async function saveRule(expense: Expense, sets: readonly string[]): Promise<void> {
  const { id, vendor, kind, project_id, client_id } = expense;
  const isSure = await confirmed({
    title: `Save a rule for ${vendor}?`,
    message: `It sets ${listed(sets)}: on expenses from ${vendor} that nobody has sorted yet, and on all that are imported from now on. This cannot be undone.`,
    confirmLabel: 'Save rule',
    danger: false,
  });
  if (!isSure) return;
  const answer = await inOwnTurn(`expense ${id}`, async () => {
    // The server takes what it has, which may be another than what the person has read.
    const newest = await newestExpense(id);
    // Nothing has been sent for the rule yet. Passed on as it is, a lost answer would be told
    // below as a rule that may be saved already.
    if (!newest.success) return isUnanswered(newest) ? ownRefusal(NO_ANSWER) : newest;
    if (isSortedAs(newest.expense, { kind, project_id, client_id })) return saveExpenseAsRule(id);
    // Puts the newer state into the lists, so that the person can look at it as the refusal asks.
    takeExpenses([newest.expense]);
    return ownRefusal('The expense has been changed since. Look at it, then save the rule again.');
  });
  if (!answer.success) {
    toastFailure(answer, isUnanswered(answer) ? UNANSWERED : "Couldn't save rule.");
    return reloadIfStale(answer);
  }
  // A missing count is taken as 0, and the toast then leaves out the sentence about other rows.
  const applied = answer.applied_to ?? 0;
  const others = applied > 0 ? ` Applied to ${counted(applied, 'other matching row')}.` : '';
  toastSuccess(`Rule saved for ${vendor}.${others}`);
  reloadExpenses();
}

const UNANSWERED = 'There was no answer, so the rule may be saved already. You can save it again.';
