/*
 * Checks which typed numbers findIntervalError accepts for different recurrences, mainly at the
 * ends of their ranges and just past them.
 */
import { expect, test } from 'vitest';
import { findIntervalError, FIRST_CHOICES } from './recurrence.ts';

test.each([
  ['after completion', FIRST_CHOICES.after_completion, ['1', '12'], ['', '0', '1.5', '1000']],
  ['days from the end', { recurrence_schedule: 'days_from_end' }, ['0', '30'], ['-1', '31']],
  ['day of the month', { recurrence_schedule: 'day_of_month' }, ['1', '31'], ['0', '32', '']],
  ['first of the month', {}, [''], []],
] as const)('the number of a recurrence, %s', (_, kind, fine, wrong) => {
  // A row's kind is laid over the fixed schedule, so it names only what differs.
  const isFine = (recurrence_interval: string) =>
    findIntervalError({ ...FIRST_CHOICES.fixed_schedule, ...kind, recurrence_interval }) === undefined;
  // The filter keeps the order, so equality means that every fine number passed and no wrong one
  // did.
  expect([...fine, ...wrong].filter(isFine)).toEqual(fine);
});
