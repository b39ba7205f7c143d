import type { MonthPeriod } from '#core/records/finances.ts';
import { lastDayOf } from '../../../calendar.ts';
import type { Call } from '../../../call.ts';
import { month as monthOf, readFields } from '../../../sentFields.ts';
import { dayIn } from '../../../zones.ts';
import { companyToday } from '../../contracts/contracts.ts';
import { type MoneyPeriod, moneyZone } from '../moneyPeriod.ts';

/** A calendar month of the company, with its first and last day. */
type ReportMonth = MonthPeriod & MoneyPeriod;

/** The month that was asked for, "YYYY-MM", else the present one. */
export function readMonth(call: Call): ReportMonth {
  const { month } = readFields({ month: monthOf }, call.sent);
  return reportMonth(month || companyToday(call).slice(0, 7), call);
}

export function reportMonth(month: string, call: Pick<Call, 'records' | 'me'>): ReportMonth {
  const zone = moneyZone(call);
  const hasDay = (day: string) => day.startsWith(month);
  return {
    month,
    start: `${month}-01`,
    end: lastDayOf(month),
    hasDay,
    hasInstant: (instant) => hasDay(dayIn(zone, instant)),
  };
}

/** The last day of the month that was asked for, or today while that goes on: until then some answers look back. */
export const readLastDay = (call: Call): string => [readMonth(call).end, companyToday(call)].sort()[0]!;
