/*
 * Checks what `unpaidWarning` says when all, some or none of the timers are paid.
 */
import { expect, test } from 'vitest';
import { sampleTimer } from '#testing/samples/timer.ts';
import { unpaidWarning } from './unpaidWarning.ts';

// Cases without a rate use 20, which earns $20 a timer. A rate of 0 leaves no sum to name, hence
// "This time".
test.each<[paid: boolean[], warning: string, user_rate?: number]>([
  [[true, true], '$40 can be paid again then.'],
  [[true, true], 'This time can be paid again then.', 0],
  [[true, false, true], '2 of them are paid. $40 can be paid again then.'],
  [[false, true], '1 of them is paid. $20 can be paid again then.'],
  [[false], 'None of them is paid.'],
])('of timers paid or not, %o: "%s"', (paid, warning, user_rate = 20) => {
  const timers = paid.map((is_paid) => sampleTimer({ is_paid, user_rate }));
  expect(unpaidWarning(timers, (amount) => `$${amount}`)).toBe(warning);
});
