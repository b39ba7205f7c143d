import dayjs, { type Dayjs } from 'dayjs';
import relativeTime from 'dayjs/plugin/relativeTime.js';
import utc from 'dayjs/plugin/utc.js';
import { present } from './clock.ts';

dayjs.extend(utc);
dayjs.extend(relativeTime);

export type { Dayjs };
type Text = string | null | undefined;

const DAY = 86_400_000;
const WRITTEN = 'YYYY-MM-DD HH:mm:ss';

/** The present, on the viewer's clock. */
export function now(): Dayjs {
  return dayjs(present());
}

/** The day that comes in so many days, or has passed for a negative number: "YYYY-MM-DD". */
export const dayIn = (days: number) => now().add(days, 'day').format('YYYY-MM-DD');

/** Reads an instant of the server, which writes UTC, on to the viewer's clock. For days use `readDay`. */
export function readInstant(text: Text): Dayjs | undefined {
  if (!text || text.startsWith('0000')) return undefined;
  const instant = dayjs.utc(text).local();
  return instant.isValid() ? instant : undefined;
}

/** How long ago an instant of the server was: "2 hours ago". Clocks differ a little, so it is never yet to come. */
export function timeAgo(text: Text): string | undefined {
  const instant = readInstant(text);
  return instant && (instant.isAfter(now()) ? now() : instant).from(now());
}

/** Reads the time of a calendar's event: as clocks show it, or with an offset. It comes out on the viewer's clock. */
export function readEventTime(text: Text): Dayjs | undefined {
  const time = dayjs(text ?? '');
  return time.isValid() ? time : undefined;
}

/** An instant of the server as people type it, "2026-11-12 09:30:00" on their own clock; empty for none. */
export function toTypedTime(text: Text): string {
  return readInstant(text)?.format(WRITTEN) ?? '';
}

/** The present as the server writes it, in UTC. */
export function serverNow(): string {
  return now().utc().format(WRITTEN);
}

/** A day, "YYYY-MM-DD", at the present time of day, as the server writes it. Where clocks skip that hour, it is one later. */
export function atThisTime(day: string): string {
  const time = now();
  if (time.format('YYYY-MM-DD') === day) return serverNow(); // in autumn one hour comes twice
  const then = dayjs(day).hour(time.hour()).minute(time.minute()).second(time.second());
  return then.utc().format(WRITTEN);
}

/**
 * What `toTypedTime` writes, or less of it ("2026-11-12 9:30", "2026-11-12"), as the server writes it in UTC; an empty
 * text stays one. None for a time that no clock here ever shows: February 30, or the hour that is skipped in spring.
 * Don't read back a text that nobody changed: in autumn one hour comes twice.
 */
export function readTypedTime(text: string): string | undefined {
  if (!text.trim()) return '';
  const parts = /^(\d{4}-\d\d-\d\d)(?:[ T]+(\d?\d:\d\d)(:\d\d)?)?$/.exec(text.trim());
  if (!parts) return undefined;
  const [, day, time = '00:00', seconds = ':00'] = parts;
  const typed = `${day} ${time.padStart(5, '0')}${seconds}`;
  const instant = dayjs(typed);
  return instant.format(WRITTEN) === typed ? instant.utc().format(WRITTEN) : undefined;
}

/** Reads a calendar day such as a due date: the day as written, in every zone. A time behind it doesn't count. */
export function readDay(text: Text): Dayjs | undefined {
  return text && toDayNumber(text) !== undefined ? dayjs(text.slice(0, 10)) : undefined;
}

/** A day, with a clock time behind it or not, as written: the same in every zone. Only to be formatted. */
export function readWrittenTime(text: Text): Dayjs | undefined {
  const isWritten = /^\d{4}-\d\d-\d\d(?: (?:[01]\d|2[0-3]):[0-5]\d:[0-5]\d)?$/.test(text ?? '');
  return isWritten && toDayNumber(text) !== undefined ? dayjs.utc(text) : undefined;
}

/** Calendar days from today to a day as written; negative when it is past, none when it is no day. */
export function daysUntil(day: Text): number | undefined {
  const today = new Date(present());
  const then = toDayNumber(day);
  if (then === undefined) return undefined;
  return then - Date.UTC(today.getFullYear(), today.getMonth(), today.getDate()) / DAY;
}

/** Days since 1970 to a day as written; a time behind it doesn't count. They count on the UTC calendar, where each has 24 hours. */
export function toDayNumber(text: Text): number | undefined {
  if (!text || !/^\d{4}-\d\d-\d\d/.test(text)) return undefined;
  const month = Number(text.slice(5, 7));
  const date = Number(text.slice(8, 10));
  const day = Date.UTC(Number(text.slice(0, 4)), month - 1, date);
  return month > 0 && month < 13 && new Date(day).getUTCDate() === date ? day / DAY : undefined;
}

/** By zone: to make one takes a hundred times as long as to use it. */
const clocks = new Map<string, Intl.DateTimeFormat>();

function showIn(zone: string, instant: Date): string {
  const clock =
    clocks.get(zone) ?? new Intl.DateTimeFormat('sv-SE', { timeZone: zone, dateStyle: 'short', timeStyle: 'medium' });
  clocks.set(zone, clock);
  return clock.format(instant);
}

/** What the clocks of a zone show, to be formatted or counted on; those of the viewer when the zone is unknown. */
export function clockIn(zone: Text, instant: Dayjs = now()): Dayjs {
  const viewers = () => instant.toDate().toLocaleString('sv-SE');
  try {
    return dayjs.utc(zone ? showIn(zone, instant.toDate()) : viewers()); // "2026-12-25 17:00:00"
  } catch {
    return dayjs.utc(viewers());
  }
}

/** An instant of the server as the platform's own date; 0 for an empty text. */
export function datetimeToJS(text: Text): Date | 0 {
  return text ? dayjs.utc(text).toDate() : 0;
}

/** "2026, December 25"; empty for what is no date. */
export function formatDisplayDate(text: Text): string {
  return readDay(text)?.format('YYYY, MMMM D') ?? '';
}

/** What the hours logged so far this month come to at its end, counting weekdays. */
export function getEstimatedHoursForMonth(hours: number): number {
  const today = now();
  const first = today.startOf('month').day();
  const weekdaysUntil = (date: number) =>
    Array.from({ length: date }, (_, at) => (first + at) % 7).filter((day) => day > 0 && day < 6).length;
  const sofar = weekdaysUntil(today.date());
  return sofar === 0 ? hours : (hours / sofar) * weekdaysUntil(today.daysInMonth());
}
