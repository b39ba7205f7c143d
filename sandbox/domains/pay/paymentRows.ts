import type { TimesheetPayment } from '#core/records/timesheetPayment.ts';
import { type Call, found } from '../../call.ts';
import { dayIn } from '../../zones.ts';
import type { WorkerPaymentRow } from './payRecords.ts';
import { transactionsOf } from './transactions.ts';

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
