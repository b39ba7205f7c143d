import { createOnce, type Creation, keptAsText, type Unanswered } from '#core/api/createOnce.ts';
import { ownRefusal } from '#core/api/ownRefusal.ts';
import { isEqualObject } from '#core/lib/equality.ts';
import type { TimesheetPayment, TimesheetTransaction } from '#core/records/timesheetPayment.ts';
import { addTimesheetPayment, type NewTransaction } from '#core/services/workerPayments.ts';
import { loadPayment } from './loadPayment.ts';

interface Sent {
  readonly transaction: NewTransaction;
  /** The transactions that were known before. */
  readonly known: readonly TimesheetTransaction['id'][];
}

/**
 * Adds a transaction to a payment once, though the answer to a try may be lost. `unanswered` keeps that try, `onKnown` gets
 * what the server says of the payment when it is asked for it.
 */
export function addTransactionOnce(
  { id, timesheet_payments }: TimesheetPayment,
  transaction: NewTransaction,
  unanswered: Unanswered<string>,
  onKnown: (payment: TimesheetPayment | undefined) => void,
): Promise<Creation<{ readonly payment: TimesheetPayment }>> {
  const add = createOnce<Sent, { readonly payment: TimesheetPayment }>(
    (sent) => addTimesheetPayment(id, sent.transaction),
    async (tried, wanted) => {
      const loaded = await loadPayment(id);
      if (!loaded.success) return loaded;
      const { payment } = loaded;
      onKnown(payment);
      const hasArrived = payment?.timesheet_payments.some(
        (other) => !tried.known.includes(other.id) && isSame(other, tried.transaction),
      );
      if (!payment || !hasArrived) return undefined;
      if (isEqualObject(tried.transaction, wanted.transaction)) return { success: true, payment };
      unanswered.set(undefined); // what is wanted by now is another one
      return ownRefusal('What you sent before has arrived after all. Check what is left to pay.');
    },
    keptAsText(unanswered),
  );
  return add({ transaction, known: timesheet_payments.map((known) => known.id) });
}

function isSame(stored: TimesheetTransaction, { amount, type, check_no, fee, paid_at }: NewTransaction): boolean {
  return (
    stored.amount === Number(amount) &&
    stored.type === type &&
    (stored.check_no ?? '') === check_no &&
    (stored.fee ?? 0) === Number(fee) &&
    (stored.paid_at ?? '').slice(0, 10) === paid_at
  );
}
