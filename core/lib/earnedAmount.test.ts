/*
 * Checks what tracked time earns, for one timer and for a sum.
 */
import { expect, test } from 'vitest';
import { earnedAmount, totalEarned } from './earnedAmount.ts';

const time = (hours: number, user_rate: number | null, default_user_rate: number | null = null) => ({
  duration: hours * 3600,
  user_rate,
  user: { default_user_rate },
});

// Parts of a cent go up, but 1.1 must not become 1.11. A rate of 0 counts; only null gives way to
// the user's default.
test.for<[ReturnType<typeof time>, number]>([
  [time(1, 33.333), 33.34],
  [time(1.5, 10), 15],
  [time(1, 1.1), 1.1],
  [time(1, 0.07), 0.07],
  [time(1 / 3600, 10), 0.01],
  [time(2, null, 45), 90],
  [time(2, 0, 45), 0],
  [time(2, null), 0],
])('%j earns %d', ([timer, dollars]) => {
  expect(earnedAmount(timer)).toBe(dollars);
});

// Plain addition would give 0.30000000000000004.
test('a sum has whole cents', () => {
  expect(totalEarned([time(1, 0.1), time(1, 0.2)])).toBe(0.3);
});
