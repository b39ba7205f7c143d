import { addAmounts, roundToCents } from '#core/lib/money.ts';
import type { Call } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import { change, nextId } from '../../rows.ts';
import type { WorkerPaymentRow, WorkerTransactionRow } from './payRecords.ts';

export function transactionsOf({ id }: WorkerPaymentRow, { records }: Pick<Call, 'records'>): WorkerTransactionRow[] {
  return records.workerTransactions.filter((row) => row.payment_id === id && !row.deleted_at);
}

/** Dollars of a payment that are on record as sent. */
export function sentFor(payment: WorkerPaymentRow, call: Pick<Call, 'records'>): number {
  return addAmounts(transactionsOf(payment, call).map(({ amount }) => amount));
}

type SentPart = Omit<WorkerTransactionRow, 'id' | 'paid_by_company_user_id' | 'created_at' | 'deleted_at'>;

/** Sends a part of what is left of a payment, or all of it. */
export function addTransaction(payment: WorkerPaymentRow, part: Omit<SentPart, 'payment_id'>, call: Call) {
  recordTransaction({ ...part, payment_id: payment.id }, call);
  return settle(payment, part, 1, call);
}

/** Takes a transaction back: its sum is owed again. A send from Coinbase comes back whole, and waits to be recorded. */
export function deleteTransaction(transaction: WorkerTransactionRow, call: Call): void {
  const { records, clock } = call;
  const { coinbase_tx_id: send } = transaction;
  const parts = records.workerTransactions.filter((row) => !row.deleted_at && row.coinbase_tx_id === send);
  for (const row of send ? parts : [transaction]) {
    change(records.workerTransactions, row, { deleted_at: serverTime(clock.now()) });
    const payment = records.workerPayments.find(({ id }) => id === row.payment_id)!;
    const settled = settle(payment, row, -1, call);
    // What nobody owed has a payment of its own where the send paid no time.
    const isEmpty = settled.amount === 0 && !records.timers.some(({ payment_id }) => payment_id === settled.id);
    if (isEmpty) change(records.workerPayments, settled, { deleted_at: serverTime(clock.now()) });
  }
}

/** A payment after a transaction has come or gone. Its fee is that of all transactions. */
function settle(
  payment: WorkerPaymentRow,
  { amount: sent, fee, overpaid = 0 }: Pick<SentPart, 'amount' | 'fee' | 'overpaid'>,
  sign: 1 | -1,
  { records }: Call,
): WorkerPaymentRow {
  const left_amount = roundToCents(payment.left_amount - sign * (sent - overpaid));
  return change(records.workerPayments, payment, {
    amount: roundToCents(payment.amount + sign * overpaid),
    left_amount,
    fee: Math.max(0, roundToCents(payment.fee + sign * fee)),
    status: statusOf(left_amount),
  });
}

/** Notes what was sent; the payment stays as it is. */
export function recordTransaction(fields: SentPart, { records, me, clock }: Call): void {
  records.workerTransactions.push({
    ...fields,
    id: nextId(records.workerTransactions),
    paid_by_company_user_id: me.id,
    created_at: serverTime(clock.now()),
    deleted_at: null,
  });
}

export const statusOf = (left: number): WorkerPaymentRow['status'] => (left > 0 ? 'UNPAID' : 'PAID');
