/*
 * Checks the pager's entries, joined by spaces into one string.
 */
import { expect, test } from 'vitest';
import { pagesShown } from './pagesShown.ts';

// Page 5 of 9 has no gap: 4 to 6 around it join both ends.
test.for([
  [1, 0, ''],
  [1, 1, '1'],
  [2, 7, '1 2 3 4 5 6 7'],
  [1, 9, '1 2 3 gap 7 8 9'],
  [5, 9, '1 2 3 4 5 6 7 8 9'],
  [20, 200, '1 2 3 gap 19 20 21 gap 198 199 200'],
  [20, 200, '1 gap 19 20 21 gap 200', 1],
] as const)('page %d of %d: %s', ([current, count, shown, atEnds]) => {
  expect(pagesShown(current, count, atEnds).join(' ')).toBe(shown);
});
