import { serverTime } from './clock.ts';
import { dayIn, instantIn } from './zones.ts';

/** Writes dates that count from one instant: those of the demo company from the first start of its server. */
export interface Days {
  /** In which the days are counted. */
  readonly zone: string;
  /** "YYYY-MM-DD", so many days from today. */
  day(offset: number): string;
  /** "YYYY-MM-DD HH:mm:ss" in UTC, so many days from today when the zone's clocks show a time such as "09:30". */
  at(offset: number, time?: string): string;
  /** The same for a day as `day` writes it. */
  on(day: string, time: string): string;
  /** So many seconds before that instant: for what runs or has just happened. */
  ago(seconds: number): string;
  /** "YYYY-MM-DD": a day of the month that lies so many months from this one. */
  inMonth(offset: number, day: number): string;
  /** The same for a week, which begins on Monday, day 0. */
  inWeek(offset: number, day: number): string;
}

export function daysFrom(now: Date, zone = 'UTC'): Days {
  const today = new Date(dayIn(zone, serverTime(now)));
  const day = (offset: number) => new Date(today.getTime() + offset * 86_400_000).toISOString().slice(0, 10);
  const on = (date: string, time: string) => instantIn(zone, `${date} ${time}:00`);
  return {
    zone,
    day,
    at: (offset, time = '09:00') => on(day(offset), time),
    on,
    ago: (seconds) => serverTime(new Date(now.getTime() - seconds * 1000)),
    inMonth: (offset, dayOfMonth) =>
      new Date(Date.UTC(today.getUTCFullYear(), today.getUTCMonth() + offset, dayOfMonth)).toISOString().slice(0, 10),
    inWeek: (offset, weekday) => day(7 * offset + weekday - ((today.getUTCDay() + 6) % 7)),
  };
}
