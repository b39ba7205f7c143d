/*
 * Checks when time without a rate stops a payment, and which of the messages says so. Each row
 * gives the timers, the amount and the expected text, or undefined where the payment may go on.
 */
import { expect, test } from 'vitest';
import { findRateError } from './findRateError.ts';

const time = (company_user_id: number, user_rate: number | null, hours = 1) => ({
  company_user_id,
  duration: hours * 3600,
  user_rate,
  user: { default_user_rate: null },
});
const nameOf = (id: number) => ['Ola', 'Theo'][id - 1]!;

// A rate of 0 is a rate, and time of no length needs none. The lump sum must be strictly above the
// other earnings: 45 is refused, 45.01 passes.
test.each<[timers: Parameters<typeof findRateError>[0], amount: number, error: string | undefined]>([
  [[time(1, 0)], 0, undefined],
  [[time(1, null, 0)], 0, undefined],
  [[time(1, null)], 0, 'Ola has no rate yet. Set it first, or enter a lump sum.'],
  [[time(1, null)], 0.01, undefined],
  [
    [time(1, null), time(1, 45)],
    45,
    'Ola has no rate yet. Set it first, or enter a lump sum above what the other time earned.',
  ],
  [[time(1, null), time(1, 45)], 45.01, undefined],
  [[time(1, null), time(2, 45)], 500, 'Ola has no rate yet. Set it first.'],
  [[time(1, null), time(2, null)], 500, 'Ola and Theo have no rate yet. Set it first.'],
])('%j is paid with $%d: %s', (timers, amount, error) => {
  expect(findRateError(timers, amount, nameOf)).toBe(error);
});
