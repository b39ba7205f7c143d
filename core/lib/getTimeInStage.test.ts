/*
 * Checks the count of calendar days in a stage, with the clock and time zone held still. Both are
 * put back after each test.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { getTimeInStage } from './getTimeInStage.ts';

beforeEach(() => {
  vi.useFakeTimers();
  // Must come before the system time is set: that text names no zone and is read as local time,
  // here 05:30 UTC.
  vi.stubEnv('TZ', 'America/New_York');
  vi.setSystemTime(new Date('2026-11-08T00:30:00')); // the clocks changed on the first of the month
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllEnvs();
});

// 04:50 UTC is 23:50 of the day before in New York, so 40 minutes already count as one day. Seven
// days are not yet stale, and a time in the future counts as today.
test.each([
  ['2026-11-08 05:10:00', '0d', 'In this stage since today (Nov 8, 2026)', false],
  ['2026-11-08 04:50:00', '1d', 'In this stage for 1 day (since Nov 7, 2026)', false],
  ['2026-11-01 12:00:00', '7d', 'In this stage for 7 days (since Nov 1, 2026)', false],
  ['2026-11-01 03:59:00', '8d', 'In this stage for 8 days (since Oct 31, 2026)', true],
  ['2026-11-09 12:00:00', '0d', 'In this stage since today (Nov 9, 2026)', false],
])('a status changed at %s UTC is shown in local days', (changed_status_at, label, tooltip, isStale) => {
  expect(getTimeInStage({ changed_status_at })).toMatchObject({ label, tooltip, isStale });
});

test('a task without a change counts from its creation, one without any time not at all', () => {
  expect(
    getTimeInStage({ changed_status_at: null, created_at: '2026-11-06 12:00:00' }, { staleDays: 1 }),
  ).toMatchObject({ days: 2, human: '2 days', isStale: true });
  expect([getTimeInStage(undefined), getTimeInStage({ created_at: 'soon' })]).toEqual([undefined, undefined]);
});
