/*
 * Writes months as text by finding where unbroken runs begin and end, then pairing the two.
 */
import { readDay } from '#core/lib/time.ts';

/** "Aug 2026, Oct–Dec 2026" for months such as "2026-08", in order. */
export function monthsText(months: readonly string[]): string {
  const days = months.map((month) => readDay(`${month}-01`)!);
  // A month begins a run unless the one before it is exactly a month earlier: 09, 11, 12 give the
  // firsts 09, 11 and the lasts 09, 12.
  const firsts = days.filter((day, place) => !days[place - 1]?.add(1, 'month').isSame(day));
  const lasts = days.filter((day, place) => !days[place + 1]?.subtract(1, 'month').isSame(day));
  return firsts
    .map((first, place) => {
      // Each run has one first and one last, so the same place in both lists is the same run.
      const last = lasts[place]!;
      const end = last.format('MMM YYYY');
      // Both lists hold the very objects of days, so === finds a run of one month.
      return first === last ? end : `${first.format(first.isSame(last, 'year') ? 'MMM' : 'MMM YYYY')}–${end}`;
    })
    .join(', ');
}
