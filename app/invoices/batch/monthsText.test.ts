/*
 * Checks how months are joined to runs: within a year, across its end, after a gap, and for the
 * same month of two years.
 */
import { expect, test } from 'vitest';
import { monthsText } from './monthsText.ts';

test.each([
  ['Oct 2026', ['2026-10']],
  ['Oct–Dec 2026', ['2026-10', '2026-11', '2026-12']],
  ['Nov 2026–Jan 2027', ['2026-11', '2026-12', '2027-01']],
  ['Sep 2026, Nov–Dec 2026', ['2026-09', '2026-11', '2026-12']],
  ['Dec 2025, Dec 2026', ['2025-12', '2026-12']],
])('%s', (text, months) => {
  expect(monthsText(months)).toBe(text);
});
