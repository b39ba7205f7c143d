/*
 * Checks the short texts for recurring tasks, above all where the interval, the unit or the type
 * is missing.
 */
import { expect, test } from 'vitest';
import { describeRecurrence } from './describeRecurrence.ts';

// Sunday is 0 and must not be taken for a missing day: 0 gives "Sun", null gives "Weekly".
test.each([
  ['after_completion', 2, 'weeks', null, 'Every 2w'],
  ['after_completion', null, null, null, 'Every d'],
  ['fixed_schedule', 3, null, 'day_of_week', 'Wed'],
  ['fixed_schedule', 0, null, 'day_of_week', 'Sun'],
  ['fixed_schedule', null, null, 'day_of_week', 'Weekly'],
  ['fixed_schedule', null, null, 'days_from_end', '0d from end'],
  ['fixed_schedule', 15, null, 'day_of_month', 'Day 15'],
  ['fixed_schedule', null, null, 'first_of_month', '1st of mo'],
  [null, null, null, null, 'Recurring'],
] as const)('%s, %s %s, %s: %s', (recurrence_type, recurrence_interval, recurrence_unit, recurrence_schedule, text) => {
  expect(describeRecurrence({ recurrence_type, recurrence_interval, recurrence_unit, recurrence_schedule })).toBe(text);
});
