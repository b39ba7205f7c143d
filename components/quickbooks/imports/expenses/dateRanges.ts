import { dayIn, now, readDay } from '#core/lib/time.ts';

/** Days, "YYYY-MM-DD"; none for no limit. */
export interface DateRange {
  readonly from?: string;
  readonly until?: string;
}

const year = (yearsAgo: number): DateRange => {
  const wanted = now().year() - yearsAgo;
  return { from: `${wanted}-01-01`, until: `${wanted}-12-31` };
};
const lastDays = (days: number): DateRange => ({ from: dayIn(-days), until: dayIn(0) });

/** This year, and in its first months enough of the last one that nobody misses what was spent before New Year. */
export function openingRange(): DateRange {
  const [thisYear, recent] = [year(0), lastDays(90)];
  return recent.from! < thisYear.from! ? { ...thisYear, from: recent.from! } : thisYear;
}

/** How a sentence goes on about what is in a range: " from Jan 1, 2027 to Dec 31, 2027". */
export function describeRange({ from, until }: DateRange): string {
  const written = (day: string) => readDay(day)?.format('MMM D, YYYY') ?? day;
  if (!from) return until ? ` until ${written(until)}` : '';
  return until ? ` from ${written(from)} to ${written(until)}` : ` since ${written(from)}`;
}

/** As they are on the person's own calendar now. */
export const DATE_RANGES = {
  'This year': () => year(0),
  'Last year': () => year(1),
  'Last 30 days': () => lastDays(30),
  'Last 90 days': () => lastDays(90),
  All: (): DateRange => ({}),
};
