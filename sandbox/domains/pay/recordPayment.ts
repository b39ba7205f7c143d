import { roundToCents, shareCents } from '#core/lib/money.ts';
import { lacksRate } from '#core/lib/workerRate.ts';
import type { Call } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import { change, nextId } from '../../rows.ts';
import { changeTimers } from '../time/changeTimers.ts';
import type { TimerRow } from '../time/timerRecords.ts';
import { timerTerms } from '../time/timerTerms.ts';
import { payFor, withDefaultRates } from './payFor.ts';
import type { WorkerPaymentRow } from './payRecords.ts';
import { deleteTransaction, recordTransaction, statusOf, transactionsOf } from './transactions.ts';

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
  const lumpRates = shareLumpSum(payment, timers, call);
  changeTimers(
    timers.map((row) => {
      const paid_rate = timerTerms(row, records).workerRate ?? lumpRates.get(row.id) ?? 0;
      return [row, { is_paid: true, payment_id: payment.id, paid_rate }];
    }),
    call,
  );
  return payment;
}

/** What an hour without a rate has earned, by its timer: its share of what somebody gets beyond their other time. */
function shareLumpSum({ amount }: WorkerPaymentRow, timers: readonly TimerRow[], { records }: Call) {
  const unrated = withDefaultRates(timers, records).filter(lacksRate);
  const time = unrated.reduce((sum, { duration }) => sum + duration, 0);
  const lumpSum = amount - payFor(timers, records);
  const shares = shareCents(unrated.map(({ duration }) => (lumpSum * duration) / time));
  return new Map(unrated.map(({ id, duration }, place) => [id, (shares[place]! * 3600) / duration]));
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
