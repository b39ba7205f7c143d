/*
 * Asks before deleting a payment or one of its transactions, then brings the list in line with the
 * outcome. Both deletions take the same path: when a request fails in a way that leaves the
 * outcome open, the payment is loaded to see whether the thing is gone after all. If it is, that
 * counts as a success and ends in `refresh` and a message; otherwise the first failure is shown.
 */
import { useMoneyText } from '#components/presentation/useMoneyText.ts';
import { isUnanswered } from '#core/api/isUnanswered.ts';
import { counted } from '#core/lib/counted.ts';
import { sameId } from '#core/lib/sameId.ts';
import type { ServiceFailure } from '#core/records/result.ts';
import type { TimesheetPayment, TimesheetTransaction } from '#core/records/timesheetPayment.ts';
import { deletePayment, deleteTimesheetPayment } from '#core/services/workerPayments.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { useConfirmDelete } from '#ui/dialogs/useConfirmDelete.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import { loadPayment } from './loadPayment.ts';
import type { TakePayment } from './useTakePayment.ts';

/**
 * Deletes payments and their transactions, once the person knows what that costs. `refresh` has the list loaded anew: a send
 * from Coinbase is taken back whole, also where it paid a part of other payments.
 */
export function usePaymentDeletion(take: TakePayment, refresh: () => void) {
  const { getItem } = useAppContext();
  const ask = useConfirmDelete();
  const moneyText = useMoneyText();

  // The name is added only when the payee is among the company's users; otherwise the amount
  // stands alone.
  const paid = (amount: number | null, { company_user_id }: TimesheetPayment) => {
    const person = getItem('company_users').find(({ id }) => sameId(id, company_user_id));
    return `${moneyText(amount, 'workerRate')}${person ? ` to ${person.name}` : ''}`;
  };
  /** Whether it was deleted all the same: the answer may have been lost, or somebody else have been first. */
  const isGone = async (
    failure: ServiceFailure,
    id: TimesheetPayment['id'],
    lacksIt: (payment: TimesheetPayment | undefined) => boolean,
  ) => {
    // Any other failure is a definite no, so it stands without a second request.
    if (!isUnanswered(failure) && failure.status !== 404) return false;
    const loaded = await loadPayment(id);
    // The list takes the loaded state even if the thing still exists, so a failed deletion also
    // brings the row up to date.
    if (loaded.success) take(id, loaded.payment);
    // When loading fails as well, nothing is proven and the deletion counts as failed.
    return loaded.success && lacksIt(loaded.payment);
  };

  return {
    deletePayment(payment: TimesheetPayment) {
      const { id, amount, timesheet_payments: transactions } = payment;
      const rest =
        transactions.length > 0 ? `, and its ${counted(transactions.length, 'transaction')} will be lost` : '';
      ask({
        title: 'Delete this payment?',
        message: `${paid(amount, payment)}. Its time becomes unpaid${rest}.`,
        async onConfirm() {
          const answer = await deletePayment(id);
          // `loadPayment` succeeds without a payment when the server answers 404, which is the
          // proof looked for here.
          if (!answer.success && !(await isGone(answer, id, (now) => !now))) {
            return toastFailure(answer, 'Failed to delete payment.');
          }
          take(id, undefined);
          refresh();
          toastSuccess('Delete payment successfully.');
        },
      });
    },
    deleteTransaction(payment: TimesheetPayment, transaction: TimesheetTransaction) {
      // A payment that is gone altogether lacks the transaction too: the optional chain gives
      // undefined, and its negation is true.
      const lacksIt = (now?: TimesheetPayment) => !now?.timesheet_payments.some(({ id }) => id === transaction.id);
      ask({
        title: 'Delete this transaction?',
        message: `${paid(transaction.amount, payment)} will be owed again.`,
        async onConfirm() {
          const answer = await deleteTimesheetPayment(transaction.id);
          // The answer brings the payment as it is now. In the other branch `isGone` has already
          // passed the loaded one to `take`.
          if (answer.success) take(payment.id, answer.payment);
          else if (!(await isGone(answer, payment.id, lacksIt))) {
            return toastFailure(answer, 'Failed to delete transaction.');
          }
          refresh();
          toastSuccess('Transaction deleted.');
        },
      });
    },
  };
}
