import { readDay } from '#core/lib/time.ts';

/** "Today", "Yesterday", the weekday of the past week, else the date. Days as "YYYY-MM-DD". */
export function dayLabel(day: string, today: string): string {
  const date = readDay(day);
  const ago = readDay(today)!.diff(date, 'day');
  if (ago === 0) return 'Today';
  if (ago === 1) return 'Yesterday';
  return date?.format(ago > 0 && ago < 7 ? 'dddd' : 'MMM D, YYYY') ?? '';
}
