import type { Call } from './call.ts';
import { serverTime } from './clock.ts';
import type { CompanyUserRow } from './demo/people.ts';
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

/** The zone in which a member's company counts days. Companies may leave that to each member's own. */
export function companyZone(
  { companies }: Pick<Records, 'companies'>,
  { company_id, timezone }: Pick<CompanyUserRow, 'company_id' | 'timezone'>,
): string {
  return companies.find(({ id }) => id === company_id)?.settings.timezone || timezone || 'UTC';
}

/** Today's date on the clock of the person who asks. */
export function todayOf({ records, me, clock }: Pick<Call, 'records' | 'me' | 'clock'>): string {
  return dayIn(me.timezone || companyZone(records, me), serverTime(clock.now()));
}
