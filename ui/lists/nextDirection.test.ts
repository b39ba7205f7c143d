/*
 * Checks that a click sorts downwards only on the head already sorted by, and only while that is
 * "asc".
 */
import { expect, test } from 'vitest';
import { nextDirection } from './nextDirection.ts';

test.each([
  ['date', 'asc', 'desc'],
  ['date', 'desc', 'asc'],
  ['client', 'asc', 'asc'],
  ['client', 'desc', 'asc'],
] as const)('a click on "%s" while dates are sorted "%s" sorts "%s"', (clicked, direction, next) => {
  expect(nextDirection(clicked, { key: 'date', direction })).toBe(next);
});
