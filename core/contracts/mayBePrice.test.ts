/*
 * Checks when a stored price may stand for the one that was sent: a blank on either side matches
 * anything, while two numbers must lie less than 0.01 apart.
 */
import { expect, test } from 'vitest';
import { mayBePrice } from './mayBePrice.ts';

test.each<[string, ...Parameters<typeof mayBePrice>, boolean]>([
  ['the same', { rate: 87.5, amount: null }, { rate: '87.50', amount: '' }, true],
  ['rounded', { rate: 33.33 }, { rate: '33.333' }, true],
  ['left out by the server', { rate: 90, amount: null }, { rate: '90', amount: '1200' }, true],
  ['another rate', { rate: 90 }, { rate: '95' }, false],
  ['another number of hours', { rate: 90, budgeted_hours: 8 }, { rate: 90, budgeted_hours: 10 }, false],
])('%s', (_, stored, sent, expected) => {
  expect(mayBePrice(stored, sent)).toBe(expected);
});
