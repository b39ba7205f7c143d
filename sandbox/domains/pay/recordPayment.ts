import { roundToCents } from '#core/lib/money.ts';
import type { Call } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import { change, nextId } from '../../rows.ts';
import { changeTimers } from '../time/changeTimers.ts';
import type { TimerRow } from '../time/timerRecords.ts';
import { timerTerms } from '../time/timerTerms.ts';
import { transactionsOf } from './paymentRows.ts';
import type { WorkerPaymentRow, WorkerTransactionRow } from './payRecords.ts';

/** Records a payment for somebody's time, which is settled with it, even if a part of the money is sent later. */
export function recordPayment(
  fields: Omit<WorkerPaymentRow, 'id' | 'status' | 'paid_by_company_user_id' | 'created_at' | 'deleted_at'>,
  timers: readonly TimerRow[],
  call: Call,
): WorkerPaymentRow {
  const { records, me, clock } = call;
  const payment: WorkerPaymentRow = {
    ...fields,
    id: nextId(records.workerPayments),
    status: statusOf(fields.left_amount),
    paid_by_company_user_id: me.id,
    created_at: serverTime(clock.now()),
    deleted_at: null,
  };
  records.workerPayments.push(payment);
  const { type, check_no, fee, payed_at: paid_at, detail } = payment;
  const amount = roundToCents(payment.amount - payment.left_amount);
  if (amount > 0 && payment.left_amount > 0) {
    recordTransaction({ payment_id: payment.id, type, check_no, amount, fee, paid_at, detail }, call);
  }
  changeTimers(
    timers.map((row) => [
      row,
      { is_paid: true, payment_id: payment.id, paid_rate: timerTerms(row, records).workerRate ?? 0 },
    ]),
    call,
  );
  return payment;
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
    settle(payment, row, -1, call);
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

function recordTransaction(fields: SentPart, { records, me, clock }: Call): void {
  records.workerTransactions.push({
    ...fields,
    id: nextId(records.workerTransactions),
    paid_by_company_user_id: me.id,
    created_at: serverTime(clock.now()),
    deleted_at: null,
  });
}

/** Takes a payment back: its time is unpaid again, and money that left Coinbase for it waits for another one. */
export function deletePayment(payment: WorkerPaymentRow, call: Call): void {
  const { records, clock } = call;
  for (const row of transactionsOf(payment, call)) {
    if (row.coinbase_tx_id) deleteTransaction(row, call);
  }
  const current = records.workerPayments.find(({ id }) => id === payment.id)!;
  change(records.workerPayments, current, { deleted_at: serverTime(clock.now()) });
  reopenTimers(
    records.timers.filter((row) => row.payment_id === payment.id),
    call,
  );
}

export function reopenTimers(timers: readonly TimerRow[], call: Call): void {
  changeTimers(
    timers.map((row) => [row, { is_paid: false, payment_id: null, paid_rate: null }]),
    call,
  );
}

const statusOf = (left: number): WorkerPaymentRow['status'] => (left > 0 ? 'UNPAID' : 'PAID');
