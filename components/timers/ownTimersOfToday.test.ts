/*
 * Fixes the clock and the time zone, so that the day boundary of New York, five hours behind UTC
 * in November, decides which timers count for today.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ownTimersOfToday } from './ownTimersOfToday.ts';

beforeEach(() => {
  vi.stubEnv('TZ', 'America/New_York');
  vi.useFakeTimers({ now: new Date('2026-11-13T02:00:00Z') }); // the evening of the 12th there
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllEnvs();
});

test("today is the day on the person's clock, and a running timer always counts", () => {
  const timer = (id: number, report_at: string, status = 'paused', company_user_id = 1001) => ({
    id,
    report_at,
    status,
    company_user_id,
  });
  const timers = [
    timer(1, '2026-11-12 04:59:59'), // still the 11th
    timer(2, '2026-11-12 05:00:00'),
    timer(3, '2026-11-13 01:00:00'),
    timer(4, '2026-11-10 15:00:00', 'running'),
    timer(5, '2026-11-12 15:00:00', 'running', 1002),
  ];
  // Timer 1 misses midnight by one second, 5 is another person's, and 4 comes first because it
  // runs, though its day is the 10th.
  expect(ownTimersOfToday(timers, 1001).map(({ id }) => id)).toEqual([4, 2, 3]);
});
