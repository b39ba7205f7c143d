/*
 * Checks the text and tone of due dates around a fixed today, and that null and an all-zero date
 * give no badge.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { describeDueDate } from './describeDueDate.ts';

// Months count from 0, so this is 12 November. At 23:30 the next day is half an hour away, yet has
// to read as tomorrow.
beforeEach(() => void vi.useFakeTimers({ now: new Date(2026, 10, 12, 23, 30) }));
afterEach(() => void vi.useRealTimers());

test.each([
  [null, undefined],
  ['0000-00-00 00:00:00', undefined],
  ['2026-11-09 00:00:00', '3 days past due, is-danger'],
  ['2026-11-12 00:00:00', 'Due today, is-warning'],
  ['2026-11-13 00:00:00', 'Due tomorrow, '],
  ['2026-11-14 00:00:00', 'Due in 2 days, '],
])('%s: %s', (due, expected) => {
  const badge = describeDueDate(due);
  expect(badge && `${badge.text}, ${badge.tone}`).toBe(expected);
});
