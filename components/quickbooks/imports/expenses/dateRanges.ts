import { dayIn, now } from '#core/lib/time.ts';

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

/** As they are on the person's own calendar now. */
export const DATE_RANGES = {
  'This year': () => year(0),
  'Last year': () => year(1),
  'Last 30 days': () => lastDays(30),
  'Last 90 days': () => lastDays(90),
  All: (): DateRange => ({}),
};
