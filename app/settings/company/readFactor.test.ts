/*
 * Pins which typed texts readFactor takes as numbers, with comma or point, and which not.
 */
import { expect, test } from 'vitest';
import { readFactor } from './readFactor.ts';

test.each([
  ['0.5', 0.5],
  ['0,5', 0.5],
  [',5', 0.5],
  [' 1,250 ', 1.25],
  ['0', 0],
  ['-1', -1],
  ['', NaN],
  ['1,2,3', NaN],
  ['half', NaN],
])('the typed factor "%s" is %d', (typed, factor) => {
  // toBe compares with Object.is, so NaN matches NaN here.
  expect(readFactor(typed)).toBe(factor);
});
