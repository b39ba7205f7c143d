import { expect, test } from 'vitest';
import { costAtRate } from './amounts.ts';

test('the hours are rounded before they cost anything', () => {
  expect(costAtRate(1.333, 75)).toBe('$99.75 ($75.00)');
  expect(costAtRate(522 / 3600, 100)).toBe('$15.00 ($100.00)'); // half a hundredth counts
  expect(costAtRate(null, 75)).toBe('$0.00 ($75.00)');
});
