import dayjs from 'dayjs';
import { clockIn, now, readInstant, type Dayjs } from './time.ts';

/** Milliseconds. */
const DAY = 86_400_000;

const known = new Map<string, boolean>();

let own: string | undefined;

/** The time zone of this machine, such as "Europe/Paris". Finding it takes long, so rows that are drawn together share it. */
export function ownZone(): string {
  if (own === undefined) {
    own = Intl.DateTimeFormat().resolvedOptions().timeZone;
    setTimeout(() => (own = undefined));
  }
  return own;
}

/** Whether the clocks of a zone show another time than those here at an instant; not for a zone that nobody knows. */
export function isElsewhere(zone: string | null | undefined, instant: Dayjs): zone is string {
  if (!zone || zone === ownZone() || !isKnownZone(zone)) return false;
  return clockIn(zone, instant).format('HH:mm') !== instant.format('HH:mm');
}

/** Whether this machine knows the clocks of a zone. */
export function isKnownZone(zone: string): boolean {
  if (!known.has(zone)) known.set(zone, isKnown(zone));
  return known.get(zone)!;
}

function isKnown(timeZone: string): boolean {
  try {
    return Boolean(Intl.DateTimeFormat('en-US', { timeZone }));
  } catch {
    return false;
  }
}

/** When the clocks of a zone show a time today. */
export function todayIn(zone: string, hour: number, minute: number): Dayjs {
  const shown = clockIn(zone).hour(hour).minute(minute).second(0).valueOf();
  const aheadAt = (instant: Dayjs) => clockIn(zone, instant).valueOf() - instant.startOf('second').valueOf();
  const guess = dayjs(shown - aheadAt(now()));
  return dayjs(shown - aheadAt(guess)); // the clocks may change between now and then
}

/** An instant of the server as the clocks of a zone show it, to be formatted; those of the viewer without a zone. */
export function readInstantIn(zone: string, text: string | null | undefined): Dayjs | undefined {
  const instant = readInstant(text);
  return instant && zone ? clockIn(zone, instant) : instant;
}

/** When a day, "YYYY-MM-DD", begins on the clocks of a zone, as the server writes it; those of the viewer without a zone. */
export const startOfDay = (zone: string, day: string) => instantAt(zone, day, '00:00:00');

/** The same for any time of that day. */
export function instantAt(zone: string, day: string, time: string): string {
  const shown = Date.parse(`${day}T${time}Z`);
  // The clocks may change on that day, so they are read a day before it and a day after.
  const [former, next] = [-DAY, DAY].map((distance) => {
    const near = shown + distance;
    return dayjs(shown - (clockIn(zone, dayjs(near)).valueOf() - near));
  }) as [Dayjs, Dayjs];
  const isThen = (instant: Dayjs) => clockIn(zone, instant).valueOf() === shown;
  return (!isThen(former) && isThen(next) ? next : former).utc().format('YYYY-MM-DD HH:mm:ss');
}

/** "1:00 PM EST", on the clocks of this machine. */
export function formatWithZone(instant: Dayjs): string {
  const parts = Intl.DateTimeFormat('en-US', { timeZoneName: 'short' }).formatToParts(instant.toDate());
  return `${instant.format('h:mm A')} ${parts.find(({ type }) => type === 'timeZoneName')!.value}`;
}
