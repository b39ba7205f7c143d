/*
 * Checks the label up to and after the last day, and that colours repeat: day 9 looks like day 1,
 * as (9 - 1) % 8 is 0.
 */
import { expect, test } from 'vitest';
import { sequenceDayBadge } from './sequenceDayBadge.ts';

test('a day of a sequence has its colour, and none after the last one', () => {
  expect(sequenceDayBadge(4, 3)).toEqual({ label: '+1 Day', color: undefined });
  expect(sequenceDayBadge(5, 3)).toEqual({ label: '+2 Days', color: undefined });
  expect(sequenceDayBadge(5, 0).label).toBe('Day 5');
  expect(sequenceDayBadge(9).color).toBe(sequenceDayBadge(1).color);
  expect(sequenceDayBadge(undefined, 3)).toEqual({ label: undefined, color: sequenceDayBadge(1).color });
});
