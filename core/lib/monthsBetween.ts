import { readDay } from './time.ts';

/** "YYYY-MM", from the month of the first day to that of the last; none for a period that ends before it begins. */
export function monthsBetween(start: string, end: string): readonly string[] {
  const months: string[] = [];
  if (start > end) return months;
  const last = end.slice(0, 7);
  for (let month = readDay(`${start.slice(0, 7)}-01`); month; month = month.add(1, 'month')) {
    const id = month.format('YYYY-MM');
    if (id > last) break;
    months.push(id);
  }
  return months;
}
