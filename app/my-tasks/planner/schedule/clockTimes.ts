import { timeToString } from '#core/lib/durations.ts';

/** Minutes. */
export const STEP = 15;
export const MIDNIGHT = 1440;

/** The nearest quarter of an hour; halves go up. */
export const snapMinutes = (minutes: number) => Math.round(minutes / STEP) * STEP;

/** Minutes after midnight as "9:05 AM". */
export function formatClock(minutes: number): string {
  const hour = Math.floor(minutes / 60) % 24;
  return `${hour % 12 || 12}:${String(minutes % 60).padStart(2, '0')} ${hour < 12 ? 'AM' : 'PM'}`;
}

/** Minutes after midnight as "09:05"; the end of the day is "24:00". */
export const formatHHMM = (minutes: number) => timeToString(minutes * 60);

/** Reads a time of day as people type it: "9:05", "905", "9", "9 pm". None for what is no time. */
export function parseHHMM(text: string): number | undefined {
  const parts = /^(\d{1,2})[:.]?(\d\d)?\s*(?:([ap])\.?m?\.?)?$/i.exec(text.trim());
  if (!parts) return undefined;
  const [, hour, minute = '0', half] = parts;
  if (half && Number(hour) > 12) return undefined;
  const hours = half ? (Number(hour) % 12) + (half.toLowerCase() === 'p' ? 12 : 0) : Number(hour);
  const minutes = hours * 60 + Number(minute);
  return Number(minute) < 60 && minutes <= MIDNIGHT ? minutes : undefined;
}
