import { plainNumber } from '#core/lib/plainNumber.ts';
import { type Call, Refusal } from '../../call.ts';
import type { WorkerPaymentRow } from './payRecords.ts';

type Numbered = Pick<WorkerPaymentRow, 'check_no' | 'company_user_id'>;

/** Refuses money written down by hand that was recorded from Coinbase already, as sent to the same person. */
export function refuseRecordedSend({ check_no, company_user_id }: Numbered, { records }: Pick<Call, 'records'>): void {
  const number = plainNumber(check_no);
  if (!number) return;
  const parts = records.workerTransactions.filter(
    (row) => row.coinbase_tx_id && !row.deleted_at && plainNumber(row.check_no) === number,
  );
  const isTheirs = ({ id, company_user_id: payee }: WorkerPaymentRow) =>
    payee === company_user_id && parts.some(({ payment_id }) => payment_id === id);
  if (records.workerPayments.some(isTheirs)) {
    throw new Refusal(409, 'This send from Coinbase is recorded already.');
  }
}
