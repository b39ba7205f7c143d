import { addAmounts } from '#core/lib/money.ts';
import type { TimesheetPayment } from '#core/records/timesheetPayment.ts';
import { type Call, found } from '../../call.ts';
import { dayIn } from '../../zones.ts';
import type { WorkerPaymentRow, WorkerTransactionRow } from './payRecords.ts';

type Reader = Pick<Call, 'records' | 'me'>;

/** The company's payments to its people, newest first. */
export function companyPayments({ records, me }: Reader): WorkerPaymentRow[] {
  const colleagues = new Set(
    records.companyUsers.filter((row) => row.company_id === me.company_id).map((row) => row.id),
  );
  return records.workerPayments
    .filter((row) => !row.deleted_at && colleagues.has(row.company_user_id))
    .sort((a, b) => b.id - a.id);
}

export function ownPayment(id: unknown, reader: Reader): WorkerPaymentRow {
  return found(
    companyPayments(reader).find((row) => String(row.id) === String(id)),
    'Payment',
  );
}

export function transactionsOf({ id }: WorkerPaymentRow, { records }: Pick<Call, 'records'>): WorkerTransactionRow[] {
  return records.workerTransactions.filter((row) => row.payment_id === id && !row.deleted_at);
}

/** Dollars of a payment that are on record as sent. */
export function sentFor(payment: WorkerPaymentRow, call: Pick<Call, 'records'>): number {
  return addAmounts(transactionsOf(payment, call).map(({ amount }) => amount));
}

/** The day that it was made on, as its owner wrote it, else the one on which it was recorded. */
export function paymentDay({ payed_at, created_at }: WorkerPaymentRow, zone: string): string {
  return payed_at ?? dayIn(zone, created_at);
}

/** A payment as answers carry it. */
export function paymentRecord(row: WorkerPaymentRow, call: Pick<Call, 'records'>): TimesheetPayment {
  const { deleted_at: _deleted, ...payment } = row;
  const transactions = transactionsOf(row, call).map(
    ({ payment_id: _payment, coinbase_tx_id: _send, overpaid: _over, deleted_at: _gone, ...sent }) => sent,
  );
  return { ...payment, timesheet_payments: transactions };
}
