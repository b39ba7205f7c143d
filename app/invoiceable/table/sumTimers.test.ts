/*
 * Checks the sums over listed time, above all where rounding, voided invoices, missing rates and
 * contracts change them. Each case passes through groupTimersByContract first, so that contract
 * time is parted as it is in use.
 */
import { expect, test } from 'vitest';
import type { Timer } from '#core/records/timer.ts';
import { sampleTimer } from '#testing/samples/timer.ts';
import { groupTimersByContract } from './groupTimersByContract.ts';
import { sumTimers, type TimerSums } from './sumTimers.ts';

/**
 * Takes hours and sets all three measures of time alike, the duration in seconds.
 */
const hours = (time: number, client_rate: number, others: Partial<Timer> = {}): Timer =>
  sampleTimer({ duration: time * 3600, invoice_time_rounded: time, time_rounded: time, client_rate, ...others });

// Half an hour at 2.01 is 1.005 and rounds to 1.01, yet two of them make 2.01, not 2.02. Unbilled
// time comes to 1 × 70 plus 2 × 10, as the second timer falls back on its worked hours.
test.each<[string, Timer[], number, Partial<TimerSums>]>([
  ['nothing', [], 0, { count: 0, seconds: 0, hourly: 0 }],
  ['half a cent goes up', [hours(0.5, 2.01)], 0, { hourly: 1.01 }],
  ['cents are counted on the sum, as the invoice does', [hours(0.5, 2.01), hours(0.5, 2.01)], 0, { hourly: 2.01 }],
  ['what voided invoices had billed', [hours(2, 100)], 50, { hourly: 150 }],
  [
    'what is not billed, by the hours worked where none are to be billed',
    [hours(1, 70, { is_billable: false }), hours(2, 10, { is_billable: false, invoice_time_rounded: 0 })],
    0,
    { hourly: 0, unbilled: 90 },
  ],
  [
    'a default rate is earned, yet only a rate of their own is owed',
    [
      hours(1, 0, { user_rate: 55 }),
      hours(1, 0, { user: { default_user_rate: 40 } }),
      hours(1, 0, { user_rate: 0, user: { default_user_rate: 40 }, is_paid: true }),
    ],
    0,
    { earned: 95, unpaid: 55 },
  ],
  [
    "a contract's time counts as time alone",
    [hours(3, 100, { contract_id: 3, contract_type: 'retainer', user_rate: 50 }), hours(1, 100)],
    0,
    { count: 2, seconds: 4 * 3600, hourly: 100, earned: 0 },
  ],
])('%s', (_, timers, voided, sums) => {
  // Only the sums that a case names are compared.
  expect(sumTimers(groupTimersByContract(timers, []), voided)).toMatchObject(sums);
});
