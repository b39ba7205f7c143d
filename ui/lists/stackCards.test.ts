/*
 * Checks how far cards move up, with gaps of 10 pixels.
 */
import { expect, test } from 'vitest';
import { stackCards } from './stackCards.ts';

// In the first case the columns end at 110, 310 and 210, so the fourth card moves up 310 - 110 =
// 200.
test.each([
  [3, [100, 300, 200, 50, 50, 50], [0, 0, 0, 200, 0, 100]],
  [2, [100, 300, 100, 50, 50], [0, 0, 200, 0, 150]],
  [1, [100, 300, 50], [0, 0, 0]],
])('in %i columns cards of %j pixels move up by %j', (columns, heights, moves) => {
  expect(stackCards(heights, columns, 10)).toEqual(moves);
});
