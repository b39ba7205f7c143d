import type { Call } from './call.ts';
import { serverTime } from './clock.ts';
import type { CompanyUserRow } from './domains/accounts/peopleRecords.ts';
import type { Records } from './records.ts';

/** One for each zone that was asked for, since making them takes long. */
const clocks = new Map<string, Intl.DateTimeFormat>();

/** What the clocks of a zone show at an instant, both as "YYYY-MM-DD HH:mm:ss"; UTC when there is no such zone. */
function clockIn(timeZone: string, instant: string): string {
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

/** The calendar day of an instant, "YYYY-MM-DD HH:mm:ss" in UTC, on the clocks of a zone; in UTC when there is no such zone. */
export function dayIn(timeZone: string, instant: string): string {
  return clockIn(timeZone, instant).slice(0, 10);
}

/** The instant at which the clocks of a zone show a time, both as "YYYY-MM-DD HH:mm:ss". */
export function instantIn(timeZone: string, shown: string): string {
  const ahead = (instant: string) => readTime(clockIn(timeZone, instant)) - readTime(instant);
  const before = (milliseconds: number) => serverTime(new Date(readTime(shown) - milliseconds));
  return before(ahead(before(ahead(shown)))); // asked twice: the clocks may change in between
}

/** The zone in which a member's company counts days. Companies may leave that to each member's own. */
export function companyZone(
  { companies }: Pick<Records, 'companies'>,
  { company_id, timezone }: Pick<CompanyUserRow, 'company_id' | 'timezone'>,
): string {
  return companies.find(({ id }) => id === company_id)?.settings.timezone || timezone || 'UTC';
}

/** The zone in which the person who asks counts days: their own, else the company's. */
export function ownZone({ records, me }: Pick<Call, 'records' | 'me'>): string {
  return me.timezone || companyZone(records, me);
}

/** Today's date on the clock of the person who asks. */
export function todayOf({ records, me, clock }: Pick<Call, 'records' | 'me' | 'clock'>): string {
  return dayIn(ownZone({ records, me }), serverTime(clock.now()));
}
