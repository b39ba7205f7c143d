/*
 * Checks the named ranges, the range the import opens with and the words for a range, at fixed
 * moments in one time zone.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { DATE_RANGES, describeRange, openingRange } from './dateRanges.ts';

beforeEach(() => {
  vi.stubEnv('TZ', 'America/Los_Angeles');
  // In Los Angeles this is still December 31, 2026, so reading the day or year in UTC would give
  // 2027 and fail.
  vi.useFakeTimers({ now: new Date('2027-01-01T04:00:00Z') }); // eight in the evening
});

test.each([
  ['This year', { from: '2026-01-01', until: '2026-12-31' }],
  ['Last year', { from: '2025-01-01', until: '2025-12-31' }],
  ['Last 30 days', { from: '2026-12-01', until: '2026-12-31' }],
  ['Last 90 days', { from: '2026-10-02', until: '2026-12-31' }],
  ['All', {}],
] as const)('%s ends on the day that the clock on the wall shows', (name, range) => {
  expect(DATE_RANGES[name]()).toEqual(range);
});

// Ninety days before March 31 is December 31, so the old year still shows; a day later it is
// January 1 and drops out.
test.each([
  ['2027-01-01T12:00:00Z', ' from Oct 3, 2026 to Dec 31, 2027'],
  ['2027-03-31T12:00:00Z', ' from Dec 31, 2026 to Dec 31, 2027'],
  ['2027-04-01T12:00:00Z', ' from Jan 1, 2027 to Dec 31, 2027'],
])('the import opened at %s lists what was spent%s', (now, range) => {
  vi.setSystemTime(now);
  expect(describeRange(openingRange())).toBe(range);
});

test.each([
  [{}, ''],
  [{ from: '2027-02-01' }, ' since Feb 1, 2027'],
  [{ until: '2027-02-01' }, ' until Feb 1, 2027'],
])('%j is%s', (range, text) => expect(describeRange(range)).toBe(text));
