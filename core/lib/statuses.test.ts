import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { StatusRow } from '../records/task.ts';
import { getNextStage, getNumericStatus, getTimeInStage, isDoneStatus, resolveStatusRow } from './statuses.ts';

const row = (value: string, more: Partial<StatusRow> = {}): StatusRow => ({
  value,
  title: value,
  color: '#000000',
  visible: true,
  ...more,
});
const rows = [
  row('qa', { parent_value: 'active', order: 2 }),
  row('draft', { parent_value: 'active' }),
  row('secret', { parent_value: 'active', order: 1, visible: false }),
  row('live', { bucket: 'done' }),
];

test.each([
  ['qa', rows, 'qa'],
  ['', rows, 'qa'],
  ['', [], undefined],
  ['staging', [], 'On Staging'],
  ['ready_for-qa', rows, 'Ready For Qa'],
])('status "%s" is shown as %3$s', (value, list, title) => {
  expect(resolveStatusRow(value, list)?.title).toBe(title);
});

test('the next stage is the next visible one of the same parent', () => {
  expect(['draft', 'qa', 'secret', 'live', 'unknown'].map((value) => getNextStage(value, rows)?.value)).toEqual([
    'qa',
    undefined,
    undefined,
    undefined,
    undefined,
  ]);
});

test('what is done, and how far the others are', () => {
  expect(['deleted', 'live', 'qa'].map((value) => isDoneStatus(value, rows))).toEqual([true, true, false]);
  expect(['open', 'reviewed', 'toString'].map(getNumericStatus)).toEqual([0, 6.5, -1]);
});

beforeEach(() => {
  vi.useFakeTimers();
  vi.stubEnv('TZ', 'America/New_York');
  vi.setSystemTime(new Date('2026-11-08T00:30:00')); // the clocks changed on the first of the month
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllEnvs();
});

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
