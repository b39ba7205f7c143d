/*
 * Checks how timers are sorted into days, put in order, summed up and fitted into the chart. The
 * times in report_at are in UTC and count for a day in the zone of the process, which the first
 * test sets through TZ. Timers get a rate of 60 dollars an hour unless a test gives another.
 */
import { afterEach, expect, test, vi } from 'vitest';
import type { Timer } from '#core/records/timer.ts';
import { sampleTimer } from '#testing/samples/timer.ts';
import { chartTop } from './chartTop.ts';
import { listTimers } from './listTimers.ts';
import { sumWork } from './sumWork.ts';
import { workedDays } from './workedDays.ts';

// Without this the zone of the last case would stay set for the tests below.
afterEach(() => void vi.unstubAllEnvs());

const timer = (id: number, report_at: string, fields: Partial<Timer> = {}) =>
  sampleTimer({ id, report_at, user_rate: 60, ...fields });

// In New York, five hours behind UTC, 04:59:59 is still 23:59:59 of the day before. In Tokyo, nine
// hours ahead, 15:00 is already midnight of the next day.
test.each([
  ['America/New_York', [3, 2], [1]],
  ['Asia/Kolkata', [2, 1], []],
  ['Asia/Tokyo', [1], []],
])("in %s a timer counts for the day on the person's clock", (zone, ofThe12th, ofThe11th) => {
  vi.stubEnv('TZ', zone);
  const timers = [timer(1, '2026-11-12 04:59:59'), timer(2, '2026-11-12 15:00:00'), timer(3, '2026-11-13 04:59:59')];
  const ids = (list: readonly Timer[]) => list.map(({ id }) => id);
  expect(ids(listTimers(timers, '2026-11-12', '2026-11-12'))).toEqual(ofThe12th);
  expect(ids(listTimers(timers, '2026-11-11', '2026-11-12'))).toEqual(ofThe11th);

  const days = [
    { date: '2026-11-11', isToday: false },
    { date: '2026-11-12', isToday: true },
  ];
  // Both sides are sorted by id, as workedDays keeps the order it is given while listTimers puts
  // the latest first.
  expect(workedDays(days, timers).map((day) => ids(day.timers).sort())).toEqual([ofThe11th, ofThe12th.toSorted()]);
});

test('what runs is listed first, then the latest; today also what has run since an earlier day', () => {
  const timers = [
    timer(1, '2026-11-12 10:00:00'),
    timer(2, '2026-11-12 12:00:00'),
    timer(3, '2026-11-10 09:00:00', { status: 'running' }),
    timer(4, '2026-11-11 09:00:00'),
  ];
  const idsOn = (day: string) => listTimers(timers, day, '2026-11-12').map(({ id }) => id);
  expect(idsOn('2026-11-12')).toEqual([3, 2, 1]);
  expect(idsOn('2026-11-11')).toEqual([4]);
});

test('what runs counts the whole seconds that its card shows; a correction below nothing counts for none', () => {
  const running = { status: 'running', restarted_at: '2026-11-12 10:00:00' } as const;
  const timers = [
    timer(1, '2026-11-12 10:00:00', running),
    timer(2, '2026-11-12 10:00:00', { duration: -500 }),
    timer(3, '2026-11-12 10:00:00', { user_rate: null }),
    timer(4, '2026-11-12 10:00:00', running),
  ];
  // Timers 1 and 4 count their hour and 1,800 whole seconds each, 3 its hour and 2 nothing: 5,400
  // + 5,400 + 3,600 = 14,400. The third has no rate, so the pay is twice 90.
  expect(sumWork(timers, Date.parse('2026-11-12T10:30:00.900Z'))).toEqual({ seconds: 14_400, pay: 180 });
});

test('people earn the cents that they are paid, also while they work, and their usual rate where a timer has none', () => {
  const short = { duration: 100, user_rate: 50 }; // 1.388… dollars
  const timers = [
    timer(1, '2026-11-12 10:00:00', short),
    timer(2, '2026-11-12 10:00:00', short),
    timer(3, '2026-11-12 10:00:00', { ...short, duration: 0, status: 'running', restarted_at: '2026-11-12 10:00:00' }),
    timer(4, '2026-11-12 10:00:00', { user_rate: null, user: { default_user_rate: 45 } }),
  ];
  // The running timer has reached 100 seconds too, so it earns the same 1.39 as the first two. The
  // fourth earns an hour at the 45 of its user.
  expect(sumWork(timers, Date.parse('2026-11-12T10:01:40Z')).pay).toBe(3 * 1.39 + 45);
});

// For 8.1 hours the half is 5, which stays; for 10.5 it is 6, which goes up to 10 and so doubles
// to 20.
test.each([
  [0, 2],
  [2, 2],
  [7.5, 8],
  [8.1, 10],
  [10.5, 20],
  [61, 70],
])('a chart of at most %s hours goes up to %s', (hours, top) => expect(chartTop(hours)).toBe(top));
