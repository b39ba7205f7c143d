import { toDayNumber } from '../time.ts';

type Day = string | null | undefined;

/** Milliseconds. */
const DAY = 86_400_000;
/** From 1970-01-01, a Thursday, back to a Monday. */
const TO_MONDAY = 3;

/** How many days from Monday to Friday lie before a day, by its number. */
function weekdaysBefore(day: number): number {
  const weeks = Math.floor((day + TO_MONDAY) / 7);
  return weeks * 5 + Math.min(day + TO_MONDAY - weeks * 7, 5);
}

/** The weekday with so many before it, "YYYY-MM-DD". */
function weekdayAt(count: number): string {
  const day = Math.floor(count / 5) * 7 + (((count % 5) + 5) % 5) - TO_MONDAY;
  return new Date(day * DAY).toISOString().slice(0, 10);
}

/**
 * On which day of a sequence somebody is who began it on another: sequences count from Monday to Friday, from 1. None
 * before it begins, and on the weekend on which it does.
 */
export function countSequenceDay(start: Day, end: Day): number | undefined {
  const [from, to] = [toDayNumber(start), toDayNumber(end)];
  if (from === undefined || to === undefined || to < from) return undefined;
  return weekdaysBefore(to + 1) - weekdaysBefore(from) || undefined;
}

/** When a day of a sequence comes. What belongs to the first can be done at once, even on a weekend. */
export function dateOfSequenceDay(start: string, day: number): string {
  return day <= 1 ? start.slice(0, 10) : weekdayAt(weekdaysBefore(toDayNumber(start)!) + day - 1);
}

/** When somebody has begun a sequence who is on a later day of it today. */
export function startOfSequence(today: string, day: number): string {
  return day <= 1 ? today.slice(0, 10) : weekdayAt(weekdaysBefore(toDayNumber(today)! + 1) - day);
}
