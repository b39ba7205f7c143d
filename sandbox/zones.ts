import type { Call } from './call.ts';
import { serverTime } from './clock.ts';
import type { Records } from './records.ts';

/** One for each zone that was asked for, since making them takes long. */
const calendars = new Map<string, Intl.DateTimeFormat>();

/** The calendar day of an instant, "YYYY-MM-DD HH:mm:ss" in UTC, on the clocks of a zone; in UTC when there is no such zone. */
export function dayIn(timeZone: string, instant: string): string {
  if (timeZone === 'UTC') return instant.slice(0, 10);
  try {
    const calendar = calendars.get(timeZone) ?? new Intl.DateTimeFormat('sv-SE', { timeZone }); // "2026-12-25"
    calendars.set(timeZone, calendar);
    return calendar.format(new Date(`${instant.replace(' ', 'T')}Z`));
  } catch {
    return instant.slice(0, 10);
  }
}

/** The zone in which a company counts its days: those of contracts, prices and reports about everybody. */
export function companyZone({ companies }: Pick<Records, 'companies'>, companyId: number): string {
  return companies.find(({ id }) => id === companyId)?.settings.timezone || 'UTC';
}

/** Today's date on the clock of the person who asks. */
export function todayOf({ me, clock }: Pick<Call, 'me' | 'clock'>): string {
  return dayIn(me.timezone || 'UTC', serverTime(clock.now()));
}
