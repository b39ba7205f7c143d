import { roundToCents } from '#core/lib/money.ts';
import type { Call } from '../../call.ts';
import type { Records } from '../../records.ts';
import type { TimerRow } from '../time/timerRecords.ts';
import { isPayable } from './payableTime.ts';
import { payFor } from './payFor.ts';
import type { WorkerPaymentRow } from './payRecords.ts';
import { recordPayment } from './recordPayment.ts';

type Sent = Pick<WorkerPaymentRow, 'company_user_id' | 'amount' | 'type' | 'check_no' | 'payed_at' | 'detail'>;

/** What somebody's time has earned and nobody has paid yet, reviewed or not: the sum that lists call "Unpaid". */
export function unpaidTotal(company_user_id: number, { records }: Pick<Call, 'records'>): number {
  return payFor(unpaidTimers(company_user_id, records), records);
}

/**
 * Records money that somebody has got already as a payment for their reviewed time: the oldest first, as far as the money
 * goes. Gives the payment and the number of timers that it paid.
 */
export function payOldest(sent: Sent, call: Call): { readonly payment: WorkerPaymentRow; readonly timers: number } {
  const { records } = call;
  const waiting = unpaidTimers(sent.company_user_id, records)
    .filter((row) => row.reviewed_at)
    .sort((a, b) => a.report_at.localeCompare(b.report_at) || a.id - b.id)
    .map((row) => ({ row, pay: payFor([row], records) }))
    .filter(({ pay }) => pay > 0); // no money covers time that has no rate yet
  const covered: TimerRow[] = [];
  let rest = sent.amount;
  for (const { row, pay } of waiting) {
    if (pay > rest) break;
    covered.push(row);
    rest = roundToCents(rest - pay);
  }
  const payment = recordPayment({ ...sent, left_amount: 0, fee: 0 }, covered, call);
  return { payment, timers: covered.length };
}

function unpaidTimers(company_user_id: number, { timers }: Records): TimerRow[] {
  return timers.filter((row) => row.company_user_id === company_user_id && isPayable(row) && !row.is_paid);
}
