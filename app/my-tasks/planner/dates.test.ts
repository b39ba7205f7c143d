/*
 * Pins down, around one fixed Tuesday, where the days in view begin and how days and weeks are
 * named.
 */
import { expect, test } from 'vitest';
import { firstDayFor, nameOf, titleOf } from './dates.ts';

const TUESDAY = '2026-11-10';

// Sunday the 15th still belongs to the week of Monday the 9th, so today comes first; Monday the
// 16th starts its own.
test.each([
  ['today', TUESDAY, TUESDAY],
  ['later this week', '2026-11-15', TUESDAY],
  ['next week', '2026-11-16', '2026-11-16'],
  ['earlier this week', '2026-11-09', '2026-11-09'],
])('the days in view begin for %s', (_, selected, first) => {
  expect(firstDayFor(selected, TUESDAY)).toBe(first);
});

test('days and weeks are named by how far they are', () => {
  expect([TUESDAY, '2026-11-11', '2026-11-12'].map((day) => nameOf(day, TUESDAY))).toEqual([
    'Today',
    'Tomorrow',
    'Thursday',
  ]);
  expect([titleOf(TUESDAY, TUESDAY), titleOf('2026-12-24', TUESDAY)]).toEqual(['This week', 'Dec 24 – Jan 6']);
});
