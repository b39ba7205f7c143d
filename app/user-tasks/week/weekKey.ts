import { type Dayjs, now } from '#core/lib/time.ts';

/** Names the week, "2026-46". The next one begins with Saturday, and with each year. */
export function weekKey(at: Dayjs = now()): string {
  const newYear = at.startOf('year');
  const week = Math.ceil((at.diff(newYear, 'day', true) + newYear.day() + 1) / 7);
  return `${at.year()}-${String(week).padStart(2, '0')}`;
}
