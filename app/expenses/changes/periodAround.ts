import { readDay } from '#core/lib/time.ts';

/** Filters for the time from the first to the last of some days, with one to spare at each end: servers may leave those out. */
export function periodAround(days: readonly string[]): { readonly from?: string; readonly to?: string } {
  const inOrder = days.toSorted();
  const [first, last] = [readDay(inOrder[0]), readDay(inOrder.at(-1))];
  if (!first || !last) return {};
  return { from: first.subtract(1, 'day').format('YYYY-MM-DD'), to: last.add(1, 'day').format('YYYY-MM-DD') };
}
