/*
 * Checks the names given to ages and the order of groups against a clock that stands still, so
 * that each age is exact.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { sampleTask } from '#testing/samples/task.ts';
import { ageInWords, compareDue, groupTasks, newsAge } from './groupTasks.ts';

/**
 * Months count from 0 here, so this is 12 November 2026, 09:30 UTC.
 */
const NOW = Date.UTC(2026, 10, 12, 9, 30);
const MINUTE = 60_000;
const DAY = 1440 * MINUTE;
/**
 * Gives a UTC time without its zone or milliseconds: `ago(0)` is '2026-11-12 09:30:00'.
 */
const ago = (ms: number) => new Date(NOW - ms).toISOString().slice(0, 19).replace('T', ' ');

beforeEach(() => void vi.useFakeTimers({ now: NOW }));
afterEach(() => void vi.useRealTimers());

// Covers the edges: a time in the future still reads as now, day 30 starts the months, and 365
// days remain 11 months until day 366 makes a year.
test.each([
  [-5 * MINUTE, 'now'],
  [MINUTE / 2, 'now'],
  [30 * MINUTE, 'An hour ago'],
  [70 * MINUTE, '2 hours ago'],
  [150 * MINUTE, '2 hours ago'],
  [190 * MINUTE, '3 hours ago'],
  [DAY, '1 day ago'],
  [29 * DAY, '29 days ago'],
  [30 * DAY, '1 month ago'],
  [61 * DAY, '2 months ago'],
  [365 * DAY, '11 months ago'],
  [366 * DAY, '1 year ago'],
  [800 * DAY, '2 years ago'],
])('what came %d ms ago stands under "%s"', (ms, name) => {
  expect(newsAge(ago(ms))).toBe(name);
});

test('groups keep the order of their first tasks; in each the latest due date comes first, none last', () => {
  const task = (id: string, age: number, due_date: string | null, priority = 'low' as const) =>
    sampleTask({ id, created_at: ago(age), due_date, priority });
  // Task c is a minute older than a and d but shares their '3 days'. Inside that group 24 December
  // precedes 1 December, whether or not the date carries a time.
  const groups = groupTasks(
    [
      task('a', 3 * DAY, null),
      task('b', 5 * DAY, '2026-12-01'),
      task('c', 3 * DAY + MINUTE, '2026-12-01'),
      task('d', 3 * DAY, '2026-12-24 00:00:00'),
    ],
    ({ created_at }) => ageInWords(created_at),
    compareDue,
  );
  expect(Object.entries(groups).map(([name, tasks]) => [name, ...tasks.map(({ id }) => id)])).toEqual([
    ['3 days', 'd', 'c', 'a'],
    ['5 days', 'b'],
  ]);
});
