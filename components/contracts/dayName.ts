import { now, readDay } from '#core/lib/time.ts';

/** "February 1"; with its year unless that is the present one. */
export function dayName(text: string | null): string {
  const day = readDay(text);
  return day?.format(day.year() === now().year() ? 'MMMM D' : 'MMMM D, YYYY') ?? '';
}
