/*
 * Checks the words of `timeChanges`: first for one timer with one change after another, then for
 * many, where like changes are told together and the rest is only counted.
 */
import { expect, test } from 'vitest';
import type { Timer } from '#core/records/timer.ts';
import { sampleTimer } from '#testing/samples/timer.ts';
import { timeChanges } from './timeChanges.ts';

/**
 * Without a rate of its own the timer takes the person's default of $50, so the first case, which
 * sets `user_rate` to 50, tells nothing.
 */
const shown = sampleTimer({ id: 12, company_user_id: 1, user_rate: null, user: { default_user_rate: 50 } });
const wording = {
  nameOf: (id: number) => ['Theo', 'Ola'][id - 1]!,
  writeMoney: (amount: number | null) => `$${amount}`,
  findObstacle: ({ is_paid }: Timer) => (is_paid ? 'paid by now' : undefined),
};

test.each<[change: Partial<Timer>, told: string | undefined]>([
  [{ user_rate: 50, notes: 'Maps' }, undefined],
  [{ duration: 7200 }, 'from 01:00 to 02:00'],
  [{ duration: 3601 }, 'from 01:00:00 to 01:00:01'],
  [{ user_rate: 0, company_user_id: 2 }, 'from $50 to $0 an hour, now of Ola'],
  [{ user: { default_user_rate: null } }, 'from $50 to no rate an hour'],
  [{ is_paid: true }, 'paid by now'],
])('after %o it tells "%s"', (change, told) => {
  // `told &&` leaves undefined as it is, for cases where nothing may be told.
  expect(timeChanges([shown], [{ ...shown, ...change }], wording)).toBe(told && `timer 12 of Theo, ${told}`);
});

test('tells what is alike together, and what is too much as a number', () => {
  // Ids 0 to 4 have one hour, ids 5 to 9 have two to six.
  const timers = Array.from({ length: 10 }, (_, id) => ({ ...shown, id, duration: 3600 * Math.max(1, id - 3) }));
  // Timer 0 is missing here and so counts as deleted. Timers 1 to 4 change alike and make one
  // group; with 5, 6 and 7 that is five groups, which leaves 8 and 9 untold.
  const newest = timers.slice(1).map((timer) => ({ ...timer, user_rate: 60, duration: 3600 }));
  expect(timeChanges(timers, newest, wording)).toBe(
    [
      'timer 0 of Theo, deleted',
      '4 timers of Theo, from $50 to $60 an hour',
      'timer 5 of Theo, from 02:00 to 01:00, from $50 to $60 an hour',
      'timer 6 of Theo, from 03:00 to 01:00, from $50 to $60 an hour',
      'timer 7 of Theo, from 04:00 to 01:00, from $50 to $60 an hour',
      '2 timers more',
    ].join('; '),
  );
});
