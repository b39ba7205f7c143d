/*
 * Checks the day on which a recurring task returns, as a table of expected day, recurrence and the
 * day it was finished.
 */
import { expect, it } from 'vitest';
import { nextOccurrence } from './nextOccurrence.ts';

const monthly = { recurrence_type: 'fixed_schedule', recurrence_unit: null } as const;
// 2 March 2026 is a Monday, so a weekly task for day 1 finished then returns seven days later, not
// at once. Day 31, finished on 31 January, is cut to 28 February.
it.each([
  [
    '2026-02-28',
    { recurrence_type: 'after_completion', recurrence_interval: 1, recurrence_unit: 'months' },
    '2026-01-31',
  ],
  [
    '2027-03-02',
    { recurrence_type: 'after_completion', recurrence_interval: 1, recurrence_unit: 'years' },
    '2026-03-02',
  ],
  ['2026-04-01', { ...monthly, recurrence_schedule: 'first_of_month' }, '2026-03-02'],
  // Finished before its day: not the same day again.
  ['2026-05-01', { ...monthly, recurrence_schedule: 'first_of_month', due_date: '2026-04-01 00:00:00' }, '2026-03-30'],
  ['2026-02-28', { ...monthly, recurrence_schedule: 'day_of_month', recurrence_interval: 31 }, '2026-01-31'],
  ['2026-03-31', { ...monthly, recurrence_schedule: 'days_from_end', recurrence_interval: 0 }, '2026-03-02'],
  ['2026-03-09', { ...monthly, recurrence_schedule: 'day_of_week', recurrence_interval: 1 }, '2026-03-02'],
] as const)('comes again on %s', (expected, recurrence, today) => {
  // These nulls come first in the merge, so each row needs to name only the fields that matter to
  // it.
  const none = { recurrence_interval: null, recurrence_unit: null, recurrence_schedule: null, due_date: null };
  expect(nextOccurrence({ ...none, ...recurrence }, today)).toBe(expected);
});
