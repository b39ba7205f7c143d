import { beforeEach, expect, test, vi } from 'vitest';
import { DATE_RANGES } from './dateRanges.ts';

beforeEach(() => {
  vi.stubEnv('TZ', 'America/Los_Angeles');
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
