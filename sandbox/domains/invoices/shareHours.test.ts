/*
 * Checks the shares in hours, though shareHours itself returns seconds.
 */
import { expect, test } from 'vitest';
import { shareHours } from './shareHours.ts';

// The last case rounds first: 4525 seconds are 1.2569 hours, which gives 1.26.
test.for([
  ['by their hours', 9000, [1, 3, 1], [0.5, 1.5, 0.5]],
  ['what does not go evenly', 3600, [1, 1, 1], [0.33, 0.34, 0.33]],
  ['among timers without any', 7200, [0, 0], [1, 1]],
  ['nothing', 0, [1, 2], [0, 0]],
  ['in whole hundredths', 4525, [2], [1.26]],
] as const)('shares hours out: %s', ([, seconds, hours, shares]) => {
  expect(shareHours(seconds, hours).map((part) => part / 3600)).toEqual(shares);
});
