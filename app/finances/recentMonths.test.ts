/*
 * Checks the list of months against a frozen clock, both without a chosen month and with one
 * inside or outside the usual four.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { recentMonths } from './recentMonths.ts';

// Month 0 is January, so this is late on 31 January 2027. November has no day 31, which would show
// up a step back that counted from the day instead of the month's start.
beforeEach(() => void vi.useFakeTimers({ now: new Date(2027, 0, 31, 23, 30) }));
afterEach(() => void vi.useRealTimers());

test('the months go back from the last day of a long one, and one chosen long ago stays', () => {
  const months = [
    ['2027-01', 'This month (Jan 2027)'],
    ['2026-12', 'Last month (Dec 2026)'],
    ['2026-11', '2 months ago (Nov 2026)'],
    ['2026-10', '3 months ago (Oct 2026)'],
  ];
  const shown = (chosen?: string) => recentMonths(chosen).map(({ value, label }) => [value, label]);
  expect(shown()).toEqual(months);
  expect(shown('2026-10')).toEqual(months);
  // September lies one month beyond the list, so it is appended with its plain name and no "months
  // ago".
  expect(shown('2026-09')).toEqual([...months, ['2026-09', 'Sep 2026']]);
});
