import { addAmounts, roundToCents } from '#core/lib/money.ts';
import type { Call } from '../../call.ts';
import type { Records } from '../../records.ts';
import type { CompanyUserRow } from '../accounts/peopleRecords.ts';
import type { TimerRow } from '../time/timerRecords.ts';
import { isPayable } from './payableTime.ts';
import { payFor } from './payFor.ts';
import type { WorkerPaymentRow, WorkerTransactionRow } from './payRecords.ts';
import { recordPayment } from './recordPayment.ts';
import { addTransaction } from './transactions.ts';

type Sent = Pick<WorkerTransactionRow, 'coinbase_tx_id' | 'amount' | 'type' | 'check_no' | 'paid_at' | 'detail'>;

/** What somebody is still owed: for time that nobody has paid, reviewed or not, and as the rest of payments. */
export function unpaidTotal(company_user_id: number, { records }: Pick<Call, 'records'>): number {
  const left = openPayments(company_user_id, records).map(({ left_amount }) => left_amount);
  return addAmounts([payFor(unpaidTimers(company_user_id, records), records), ...left]);
}

/**
 * Records money that somebody has got already, so that they are owed just as much less: it pays what earlier sends have left
 * open, then their reviewed time, the oldest first, then what is left of other payments, then time that still waits for its
 * review. The last timer that it reaches is settled whole, with the rest left of its payment. Gives the number of timers
 * that it paid.
 */
export function payOldest(id: CompanyUserRow['id'], sent: Sent, call: Call): number {
  const { records } = call;
  const open = openPayments(id, records);
  const waiting = unpaidTimers(id, records)
    .sort((a, b) => a.report_at.localeCompare(b.report_at) || a.id - b.id)
    .map((row) => ({ row, pay: payFor([row], records) }))
    .filter(({ pay }) => pay > 0); // no money covers time that has no rate yet

  let rest = sent.amount;
  const take = (owed: number) => {
    const amount = Math.min(rest, owed);
    rest = roundToCents(rest - amount);
    return amount;
  };
  const settle = (payments: readonly WorkerPaymentRow[]) => {
    for (const payment of payments) {
      const amount = take(payment.left_amount);
      if (amount > 0) addTransaction(payment, { ...sent, amount, fee: 0 }, call);
    }
  };
  const covered: TimerRow[] = [];
  let paid = 0;
  const cover = (timers: typeof waiting) => {
    for (const { row, pay } of timers) {
      if (rest === 0) break;
      covered.push(row);
      paid = roundToCents(paid + take(pay));
    }
  };
  settle(open.filter(({ type }) => type === sent.type));
  cover(waiting.filter(({ row }) => row.reviewed_at));
  settle(open.filter(({ type }) => type !== sent.type));
  cover(waiting.filter(({ row }) => !row.reviewed_at));

  if (covered.length > 0 || rest > 0) {
    const { type, check_no, paid_at: payed_at, detail } = sent;
    const earned = payFor(covered, records);
    const facts = { company_user_id: id, type, check_no, payed_at, detail, fee: 0 };
    const payment = recordPayment({ ...facts, amount: earned, left_amount: earned }, covered, call);
    addTransaction(payment, { ...sent, amount: roundToCents(paid + rest), fee: 0, overpaid: rest }, call);
  }
  return covered.length;
}

function unpaidTimers(company_user_id: number, { timers }: Records): TimerRow[] {
  return timers.filter((row) => row.company_user_id === company_user_id && isPayable(row) && !row.is_paid);
}

/** Of which something is left to be sent, the oldest first. */
function openPayments(company_user_id: number, { workerPayments }: Records): WorkerPaymentRow[] {
  return workerPayments
    .filter((row) => row.company_user_id === company_user_id && !row.deleted_at && row.left_amount > 0)
    .sort((a, b) => a.id - b.id);
}
