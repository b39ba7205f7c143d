import { expect, test } from 'vitest';
import { readPortion } from './readPortion.ts';

test.each([
  ['', 900, { amount: null }],
  [' $1,000.50 ', 1000.5, { amount: 1000.5 }],
  ['0.1', null, { amount: 0.1 }],
  ['0', 900, { error: expect.stringContaining('above 0') }],
  ['-5', 900, { error: expect.any(String) }],
  ['90,10', 900, { error: expect.any(String) }],
  ['900.01', 900, { error: 'Only 900 is left to bill.' }],
])('reads "%s" where %s is left', (typed, left, portion) => {
  expect(readPortion(typed, left, String)).toEqual(portion);
});
