/*
 * Checks that 5 percent either way still counts as even, and that the arrow stands in for the
 * minus sign.
 */
import { expect, test } from 'vitest';
import { formatPaceComparison } from './formatPaceComparison.ts';

test.each([
  [null, '(no comparison — last month had no revenue)'],
  [5, '→ 5% vs April 2026'],
  [5.1, '↑ 5.1% vs April 2026'],
  [-5, '→ 5% vs April 2026'],
  [-7, '↓ 7% vs April 2026'],
])('%s percent', (percent, text) => {
  expect(formatPaceComparison(percent, 'April 2026', 'last month')).toBe(text);
});
