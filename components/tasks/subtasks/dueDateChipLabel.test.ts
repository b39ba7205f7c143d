/*
 * Checks the chip's text for days around a fixed now, including the empty date and both ends of
 * the week that is named by weekday.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { dueDateChipLabel } from './dueDateChipLabel.ts';

// Months count from 0, so this is 12 November at 23:30. The 13th begins half an hour later and
// must still read "Tomorrow", which shows that calendar days are counted and not spans of 24
// hours.
beforeEach(() => void vi.useFakeTimers({ now: new Date(2026, 10, 12, 23, 30) }));
afterEach(() => void vi.useRealTimers());

test.each([
  ['0000-00-00 00:00:00', undefined],
  ['2026-11-11 00:00:00', 'Nov 11'],
  ['2026-11-12 00:00:00', 'Today'],
  ['2026-11-13', 'Tomorrow'],
  ['2026-11-18', 'Wed'],
  ['2026-11-19', 'Nov 19'],
])('%s: %s', (due, text) => {
  expect(dueDateChipLabel(due)?.text).toBe(text);
});
