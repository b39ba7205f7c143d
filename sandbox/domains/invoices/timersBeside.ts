/*
 * Counts the billable timers without an invoice that lie just outside a billing period. One call
 * of timeToBill covers the whole stretch, from a month before the period up to its end or today,
 * whichever is later. Rows already listed are dropped, and the days left are counted once before
 * and once after the period.
 */
import { readDay } from '#core/lib/time.ts';
import type { BatchPreview, TimersBeside } from '#core/records/batchInvoice.ts';
import type { Call } from '../../call.ts';
import { dayIn } from '../../zones.ts';
import { companyToday } from '../contracts/contracts.ts';
import { moneyZone } from '../money/moneyPeriod.ts';
import type { TimerRow } from '../time/timerRecords.ts';
import { type BillingPeriod, timeToBill } from './timeToBill.ts';

/** The timers that a period leaves behind: those since its end, and those of the month before it. */
export function timersBeside(
  { from, to }: BillingPeriod,
  listed: readonly TimerRow[],
  call: Call,
): Pick<BatchPreview, 'earlier_timers' | 'later_timers'> {
  const today = companyToday(call);
  const start = from && dayFrom(readDay(from)!.subtract(1, 'month'));
  const zone = moneyZone(call);
  // Rows are matched by identity: a copy of a row in `listed` would not exclude the original.
  const isListed = new Set(listed);
  const days = [...timeToBill({ from: start, to: to > today ? to : today }, call).values()]
    .flatMap(({ timers }) => timers.filter((row) => !isListed.has(row)))
    .map((row) => dayIn(zone, row.report_at));
  const beside = (first: string, last: string): TimersBeside | null => {
    const count = days.filter((day) => day >= first && day <= last).length;
    return count > 0 ? { count, from: first, to: last } : null;
  };
  // For 2024-03-01 to 2024-03-31, the earlier range is 2024-02-01 to 2024-02-29 and the later one
  // starts at 2024-04-01. If the period ends today or later, that start is after today, so nothing
  // matches and the result is null.
  return {
    earlier_timers: from ? beside(start, dayFrom(readDay(from)!.subtract(1, 'day'))) : null,
    later_timers: beside(dayFrom(readDay(to)!.add(1, 'day')), today),
  };
}

const dayFrom = (day: NonNullable<ReturnType<typeof readDay>>) => day.format('YYYY-MM-DD');
