/*
 * Checks the label on a timer against a clock that stands still at 10:00 UTC, so the seconds since
 * a start come out the same on each run.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { shortDurationLabel } from './shortDurationLabel.ts';

beforeEach(() => void vi.useFakeTimers({ now: new Date('2026-11-12T10:00:00Z') }));
afterEach(() => void vi.useRealTimers());

// A running timer adds up: 30 s and a start at 09:58 make 150 s, so "2m".
test.each([
  ['paused', 59, null, '0m'],
  ['paused', 60, '2026-11-12 08:00:00', '1m'],
  ['paused', 3599, null, '59m'],
  ['paused', 3600, null, '1h'],
  ['paused', -5400, null, '0m'],
  ['running', 30, '2026-11-12 09:58:00', '2m'],
  ['running', 90, '2026-11-12 10:05:00', '1m'], // by a clock that is ahead of ours
  ['running', 90, 'soon', '1m'],
])('a %s timer with %i s, last started at %s, shows %s', (status, duration, restarted_at, label) => {
  const created_at = '2026-11-12 07:00:00';
  expect(shortDurationLabel({ status, duration, created_at, restarted_at })).toBe(label);
});
