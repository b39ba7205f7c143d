/*
 * Checks the pace arithmetic with plain numbers, without rendering. The tables cover missing and
 * zero input, then values on either side of the thresholds.
 */
import { expect, it } from 'vitest';
import { paceColor, paceOf, projectedHours } from './pace.ts';

// An even pace makes the ratio projected / 100: 45 used of 90 projected means 50 percent has
// passed, and 45 / 50 is 0.9.
it.each([
  ['nothing projected', 40, undefined, { elapsed: null, ratio: null, state: 'safe' }],
  ['nothing used', 0, 90, { elapsed: 0, ratio: 0, state: 'none' }],
  ['a projection of nothing', 40, 0, { elapsed: 0, ratio: 0, state: 'none' }],
  ['ahead', 67, 155, { shouldBe: expect.closeTo(43.2, 1), ratio: expect.closeTo(1.55), state: 'safe' }],
  ['just on pace', 94, 100, { shouldBe: 94, ratio: 1, state: 'safe' }],
  ['a little behind', 45, 90, { shouldBe: 50, ratio: 0.9, state: 'warn' }],
  ['far behind', 20, 60, { shouldBe: expect.closeTo(33.3, 1), ratio: expect.closeTo(0.6), state: 'danger' }],
])('reads the pace: %s', (_, percent, projected, pace) => {
  // toMatchObject ignores extra keys, so the rows that omit `shouldBe` do not check it.
  expect(paceOf(percent, projected)).toMatchObject(pace);
});

// With 50 used, a projection of 69 gives the ratio 0.69, just under the 0.7 limit of blue.
it.each([
  [undefined, 'grey', '#9ca3af', ''],
  [69, 'blue', '#3b82f6', 'well behind'],
  [94, 'sky', '#38bdf8', 'slightly behind'],
  [109, 'green', '#22c55e', 'on pace'],
  [129, 'amber', '#f59e0b', 'ahead of pace'],
  [131, 'amber', '#f59e0b', 'way ahead'],
])('colours a projection of %s%%: %s', (projected, fill, hex, label) => {
  expect(paceColor(50, projected)).toEqual({ fill, hex, label });
});

// 6.5 of 15 hours is 43.3 percent elapsed, so 10 hours grow to 23.08.
it.each([
  ['goes on as until now', 10, 15, 6.5, 23.08],
  ['knows no pace', 10, 15, undefined, 10],
  ['knows no target', 5, null, 3, 5],
  ['has just begun', 5, 20, 0, 5],
])('projects hours: %s', (_, current, target, shouldBe, projected) => {
  expect(projectedHours(current, target, shouldBe)).toBeCloseTo(projected, 2);
});
