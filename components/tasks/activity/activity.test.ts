import { beforeEach, expect, test, vi } from 'vitest';
import type { StatusRow } from '#core/records/task.ts';
import { activityBands } from './activityBands.ts';
import { type ActivityPoint, activityPoints, CREATED, DAY_MS } from './activityPoints.ts';
import { monotonePath } from './monotonePath.ts';

beforeEach(() => {
  vi.useFakeTimers({ now: new Date(2026, 10, 12, 15), toFake: ['Date'] });
});

/** Local noon of a day in November 2026, as the server writes it. */
const noon = (day: number) => new Date(2026, 10, day, 12).toISOString().slice(0, 19).replace('T', ' ');
const log = (day: number, minutes: number) => ({ report_day: `2026-11-${day}`, duration: minutes * 60 });

test.each<[string, number, ReturnType<typeof log>[], number[]]>([
  ['nobody worked on it', 10, [], [CREATED, 0]],
  ['some minutes count as an hour', 10, [log(10, 20), log(11, 90)], [1, 1.5]],
  ['two entries of one day', 9, [log(9, 60), log(9, 65), log(11, 120)], [2.08, 0, 2]],
])('hours per day: %s', (_, created, logs, expected) => {
  const points = activityPoints({ created_at: noon(created) }, logs);
  expect(points).toHaveLength(20);
  expect(points.slice(0, expected.length).map(([, hours]) => hours)).toEqual(expected);
  expect(points.slice(expected.length).every(([, hours]) => hours === 0)).toBe(true);
  expect(points[1]![0] - points[0]![0]).toBe(DAY_MS);
});

test('an old task has a day for each until yesterday', () => {
  const points = activityPoints({ created_at: '2026-01-01 12:00:00' }, []);
  expect(new Date(points.at(-1)![0]).toDateString()).toBe(new Date(2026, 10, 12).toDateString());
});

const row = (value: string, fields: Partial<StatusRow>): StatusRow => ({
  value,
  title: value,
  color: '',
  visible: true,
  ...fields,
});
const STATUSES = [
  row('in_progress', { bucket: 'doing' }),
  row('reopened', { bucket: 'doing' }),
  row('hold', { color: 'Tomato' }),
  row('odd', {}),
];

test('the parts of the workflow that a task went through', () => {
  const first = new Date(2026, 10, 5, 12).getTime();
  const points: ActivityPoint[] = [0, 1, 2, 3, 4].map((day) => [first + day * DAY_MS, 0]);
  const to = (to_status: string, day: number) => ({ to_status, changed_at: noon(day) });
  const history = [to('hold', 8), to('In-Progress', 4), to('reopened', 6), to('odd', 7), to('gone', 7)];
  expect(activityBands(points, history, STATUSES)).toEqual([
    { start: first, end: first + 3 * DAY_MS, color: '#22c55e' },
    { start: first + 3 * DAY_MS, end: first + 4 * DAY_MS, color: '#ff6347' },
  ]);
  expect(activityBands([], history, STATUSES)).toEqual([]);
});

test('the curve stays between the hours of neighbouring days', () => {
  const path = monotonePath([
    [0, 10],
    [3, 10],
    [6, 0],
    [9, 10],
  ]);
  expect(path).toBe('M0 10C1 10 2 10 3 10C4 10 5 0 6 0C7 0 8 6.67 9 10');
});
