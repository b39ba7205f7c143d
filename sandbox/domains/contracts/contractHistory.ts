/*
 * Builds the bars of a chart that shows what a contract has used in its latest weeks or months,
 * for everybody and for the person who asks, next to the target for one period. Time is sorted
 * into bars by the company's zone, and targetOf picks the target from the terms.
 */
import type { Contract } from '#core/records/contract.ts';
import type { Call } from '../../call.ts';
import { daysFrom } from '../../daysFrom.ts';
import { startOfDay } from '../../zones.ts';
import { moneyZone } from '../money/moneyPeriod.ts';
import { hoursOf } from '../time/timerTerms.ts';
import { companyToday, dollarsOf, timeByContract } from './contracts.ts';

const MONTHS = ['Jan', 'Feb', 'Mar', 'Apr', 'May', 'Jun', 'Jul', 'Aug', 'Sep', 'Oct', 'Nov', 'Dec'];

/** What a contract has used in each of its last weeks or months, and what it allows for one. */
export function contractHistory(contract: Contract, call: Pick<Call, 'records' | 'me' | 'clock'>) {
  const { records, me } = call;
  const isWeekly = contract.period === 'weekly';
  const today = companyToday(call);
  const days = daysFrom(new Date(today));
  // Gives the first day of a period counted from the current one, which is 0. Offset 1 is the next
  // period and closes the last bar.
  const startOf = (offset: number) => (isWeekly ? days.inWeek(offset, 0) : days.inMonth(offset, 1));
  const zone = moneyZone(call);
  const time = timeByContract(records).get(contract.id) ?? [];

  // Eight weeks or six months, oldest first, the last being the current one. Any period but
  // "weekly" is shown by months.
  const bars = (isWeekly ? [-7, -6, -5, -4, -3, -2, -1, 0] : [-5, -4, -3, -2, -1, 0]).map((offset) => {
    const start_date = startOf(offset);
    // A bar runs up to the start of the next, which it leaves out, so time at midnight falls into
    // one bar and not into two.
    const [from, until] = [start_date, startOf(offset + 1)].map((day) => startOfDay(zone, day)) as [string, string];
    const within = time.filter(({ report_at }) => report_at >= from && report_at < until);
    const own = within.filter(({ company_user_id }) => company_user_id === me.id);
    const month = MONTHS[Number(start_date.slice(5, 7)) - 1]!;
    return {
      label: isWeekly ? `${month} ${Number(start_date.slice(8))}` : month,
      start_date,
      is_current: offset === 0,
      hours: hoursOf(within),
      billable_amount: dollarsOf(within),
      owner_hours: hoursOf(own),
      owner_amount: dollarsOf(own),
    };
  });
  return { bars, bucket_period: isWeekly ? 'weekly' : 'monthly', target: targetOf(contract) };
}

/**
 * The weekly limit of hours goes before any budget, whatever the type of the contract.
 */
function targetOf({ type, period, weekly_hours_limit, budgeted_amount, budgeted_hours }: Contract) {
  if (weekly_hours_limit) return { type: 'hours', value: weekly_hours_limit, period: 'weekly' };
  // What holds for the whole contract says nothing of one month.
  if (period === 'fixed' || type === 'fixed_price' || type === 'milestone') return null;
  // Work at cost is measured in money, the remaining types in hours. A budget of 0 or null gives
  // no target.
  if (type === 'at_cost') return budgeted_amount ? { type: 'amount', value: budgeted_amount, period } : null;
  return budgeted_hours ? { type: 'hours', value: budgeted_hours, period } : null;
}
