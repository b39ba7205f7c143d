/*
 * Checks how seconds are written as clock time and as decimal hours.
 */
import { expect, test } from 'vitest';
import { timeToDecimal, timeToString } from './durations.ts';

// 3660 seconds are 61 minutes or 1.0166 hours, cut to 1.01. A minus sign is dropped when only
// zeros are shown.
test.each([
  [3725, '01:02', '01:02:05', 1.03],
  [4830, '01:20', '01:20:30', 1.33],
  [59 * 60 + 59, '00:59', '00:59:59', 0.98],
  [3660, '01:01', '01:01:00', 1.01],
  [360_000, '100:00', '100:00:00', 100],
  [-5400, '-01:30', '-01:30:00', -1.5],
  [-5, '00:00', '-00:00:05', 0],
  [NaN, '00:00', '00:00:00', 0],
])('%d seconds', (seconds, short, long, decimal) => {
  expect([timeToString(seconds), timeToString(seconds, true), timeToDecimal(seconds)]).toEqual([short, long, decimal]);
});
