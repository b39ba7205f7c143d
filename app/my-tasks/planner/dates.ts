import { now, readDay, readEventTime } from '#core/lib/time.ts';
import type { CalendarEvent } from '#core/records/settings.ts';

/** Days "YYYY-MM-DD" as the planner counts and names them. */

const DAY = 'YYYY-MM-DD';
const read = (day: string) => readDay(day) ?? now();

export const addDays = (day: string, count: number) => read(day).add(count, 'day').format(DAY);

const mondayOf = (day: string) => addDays(day, -((read(day).day() + 6) % 7));

export const isWeekend = (day: string) => read(day).day() % 6 === 0;

/** The first of the days in view: what is left of this week stays in view while one of its days is chosen. */
export const firstDayFor = (selected: string, today: string) =>
  selected > today && mondayOf(selected) === mondayOf(today) ? today : selected;

/** Fourteen days. */
export const daysFrom = (first: string) => Array.from({ length: 14 }, (_, count) => addDays(first, count));

export function nameOf(day: string, today: string): string {
  if (day === today) return 'Today';
  return day === addDays(today, 1) ? 'Tomorrow' : read(day).format('dddd');
}

/** "Nov 10". */
export const shortDate = (day: string) => read(day).format('MMM D');

/** When a calendar's event begins on one of its days, "2:30 PM". */
export function startOn(day: string, { start }: Pick<CalendarEvent, 'start'>): string {
  const [time, midnight] = [readEventTime(start), read(day)];
  return (time?.isBefore(midnight) ? midnight : time)?.format('h:mm A') ?? '';
}

export const titleOf = (first: string, today: string) =>
  first === today ? 'This week' : `${shortDate(first)} – ${shortDate(addDays(first, 13))}`;
