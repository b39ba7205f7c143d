import { expect, test } from 'vitest';
import { costAtRate, withCents } from './amounts.ts';

test.each([
  [0, '0.00'],
  [1234.5, '1234.50'],
  [1.005, '1.01'],
  [0.33 * 62.5, '20.63'],
  [-0.33 * 62.5, '-20.63'],
])('%d as dollars', (value, text) => {
  expect(withCents(value)).toBe(text);
});

test('the hours are rounded before they cost anything', () => {
  expect(costAtRate(1.333, 75)).toBe('$99.75 ($75.00)');
  expect(costAtRate(522 / 3600, 100)).toBe('$15.00 ($100.00)'); // half a hundredth counts
  expect(costAtRate(null, 75)).toBe('$0.00 ($75.00)');
});
