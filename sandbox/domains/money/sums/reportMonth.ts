import type { MonthPeriod } from '#core/records/finances.ts';
import type { Call } from '../../../call.ts';
import { month as monthOf, readFields } from '../../../sentFields.ts';
import { dayIn } from '../../../zones.ts';
import { companyToday } from '../../contracts/contracts.ts';
import { type MoneyPeriod, moneyZone } from '../moneyPeriod.ts';

/** A calendar month of the company, with its first and last day. */
export type ReportMonth = MonthPeriod & MoneyPeriod;

/** The month that was asked for, "YYYY-MM", else the present one. */
export function readMonth(call: Call): ReportMonth {
  const { month } = readFields({ month: monthOf }, call.sent);
  return reportMonth(month || companyToday(call).slice(0, 7), call);
}

export function reportMonth(month: string, call: Pick<Call, 'records' | 'me'>): ReportMonth {
  const zone = moneyZone(call);
  const [year, number] = month.split('-').map(Number) as [number, number];
  const hasDay = (day: string) => day.startsWith(month);
  return {
    month,
    start: `${month}-01`,
    end: new Date(Date.UTC(year, number, 0)).toISOString().slice(0, 10),
    hasDay,
    hasInstant: (instant) => hasDay(dayIn(zone, instant)),
  };
}

/** A month so many months after another, "YYYY-MM". */
export function addMonths(month: string, count: number): string {
  const [year, number] = month.split('-').map(Number) as [number, number];
  return new Date(Date.UTC(year, number - 1 + count, 1)).toISOString().slice(0, 7);
}
