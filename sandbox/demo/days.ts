import { serverTime } from '../clock.ts';

/** Writes the dates of the demo company, which count from the day on which the server first started. */
export interface DemoDays {
  /** In which the demo company and its people count their days. */
  readonly zone: string;
  /** "YYYY-MM-DD", so many days from today. */
  day(offset: number): string;
  /** "YYYY-MM-DD HH:mm:ss" in UTC, so many days from today at a time of day such as "09:30". */
  at(offset: number, time?: string): string;
  /** So many seconds before the start: for what runs or has just happened. */
  ago(seconds: number): string;
  /** "YYYY-MM-DD": a day of the month that lies so many months from this one. */
  inMonth(offset: number, day: number): string;
}

export function demoDays(now: Date, zone = 'UTC'): DemoDays {
  const day = (offset: number) => new Date(now.getTime() + offset * 86_400_000).toISOString().slice(0, 10);
  return {
    zone,
    day,
    at: (offset, time = '09:00') => `${day(offset)} ${time}:00`,
    ago: (seconds) => serverTime(new Date(now.getTime() - seconds * 1000)),
    inMonth: (offset, dayOfMonth) =>
      new Date(Date.UTC(now.getUTCFullYear(), now.getUTCMonth() + offset, dayOfMonth)).toISOString().slice(0, 10),
  };
}
