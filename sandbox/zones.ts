import type { Call } from './call.ts';
import { serverTime } from './clock.ts';
import type { CompanyUserRow } from './domains/accounts/peopleRecords.ts';
import type { Records } from './records.ts';

/** Milliseconds. */
const DAY = 86_400_000;

/** One for each zone that was asked for, since making them takes long. */
const clocks = new Map<string, Intl.DateTimeFormat>();

/** What the clocks of a zone show at an instant, both as "YYYY-MM-DD HH:mm:ss"; UTC when there is no such zone. */
export function clockIn(timeZone: string, instant: string): string {
  if (timeZone === 'UTC') return instant;
  try {
    const clock =
      clocks.get(timeZone) ?? new Intl.DateTimeFormat('sv-SE', { timeZone, dateStyle: 'short', timeStyle: 'medium' });
    clocks.set(timeZone, clock);
    return clock.format(readTime(instant));
  } catch {
    return instant;
  }
}

const readTime = (text: string) => Date.parse(`${text.replace(' ', 'T')}Z`);

/** For each zone and day in UTC the two days that the zone has meanwhile, and the instant at which the second begins. */
const midnights = new Map<string, readonly [former: string, midnight: string, next: string]>();

/** The calendar day of an instant, "YYYY-MM-DD HH:mm:ss" in UTC, on the clocks of a zone; in UTC when there is no such zone. */
export function dayIn(timeZone: string, instant: string): string {
  const date = instant.slice(0, 10);
  const key = `${date} ${timeZone}`;
  let days = midnights.get(key);
  if (!days) {
    const [former, next] = [clockIn(timeZone, `${date} 00:00:00`), clockIn(timeZone, `${date} 23:59:59`)];
    days = [former.slice(0, 10), startOfDay(timeZone, next.slice(0, 10)), next.slice(0, 10)];
    midnights.set(key, days);
  }
  const [former, midnight, next] = days;
  return instant < midnight ? former : next;
}

/** The instant at which the clocks of a zone first show a time, both as "YYYY-MM-DD HH:mm:ss"; for one that they skip, when they do. */
export function instantIn(timeZone: string, shown: string): string {
  // The clocks may change around that time, so they are read a day before it and a day after.
  const [former, next] = [-DAY, DAY].map((distance) => {
    const near = readTime(shown) + distance;
    const ahead = readTime(clockIn(timeZone, serverTime(new Date(near)))) - near;
    return serverTime(new Date(readTime(shown) - ahead));
  }) as [string, string];
  return clockIn(timeZone, former) !== shown && clockIn(timeZone, next) === shown ? next : former;
}

/** The instant at which a day, "YYYY-MM-DD", begins on the clocks of a zone. */
export const startOfDay = (timeZone: string, day: string) => instantIn(timeZone, `${day} 00:00:00`);

/** An instant that is on a day, "YYYY-MM-DD", in UTC and on the clocks of a zone. */
export function instantOn(timeZone: string, day: string): string {
  const noon = `${day} 12:00:00`;
  return clockIn(timeZone, noon).startsWith(day) ? noon : `${day} 00:00:00`; // in Auckland it is tomorrow by noon
}

/**
 * The zone in which a member's company counts days. Companies may leave that to each member's own. Who is new has named none
 * yet, but sits at the machine for whose zone the demo was made.
 */
export function companyZone(
  { companies, companyUsers }: Pick<Records, 'companies' | 'companyUsers'>,
  { company_id, timezone }: Pick<CompanyUserRow, 'company_id' | 'timezone'>,
): string {
  return (
    companies.find(({ id }) => id === company_id)?.settings.timezone || timezone || companyUsers[0]?.timezone || 'UTC'
  );
}

/** The zone in which the person who asks counts days: their own, else the company's. */
export function ownZone({ records, me }: Pick<Call, 'records' | 'me'>): string {
  return me.timezone || companyZone(records, me);
}

/** Today's date on the clock of the person who asks. */
export function todayOf({ records, me, clock }: Pick<Call, 'records' | 'me' | 'clock'>): string {
  return dayIn(ownZone({ records, me }), serverTime(clock.now()));
}
