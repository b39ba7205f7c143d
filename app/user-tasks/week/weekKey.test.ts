/*
 * Checks the names `weekKey` gives on both sides of its turning points: midnight before Saturday,
 * and New Year.
 */
import dayjs from 'dayjs';
import { expect, test } from 'vitest';
import { weekKey } from './weekKey.ts';

// 2026 begins on a Thursday, day 4. Friday 13 November at 18:00 is 316.75 days in: (316.75 + 4 +
// 1) / 7 is about 45.96, rounded up to 46. A minute into Saturday the quotient is just above 46,
// which gives 47.
test.each([
  ['2026-11-13 18:00', '2026-46'], // Friday
  ['2026-11-14 00:01', '2026-47'],
  ['2026-11-20 23:59', '2026-47'],
  ['2026-07-04 00:01', '2026-28'], // in summer time
  ['2026-12-31 23:59', '2026-53'],
  ['2027-01-01 00:01', '2027-01'],
])('%s is in %s', (time, key) => {
  expect(weekKey(dayjs(time))).toBe(key);
});
