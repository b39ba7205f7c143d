/*
 * Checks how a status gets its shown row, its next stage and its progress, when it counts as done,
 * and what a new task begins with. Most cases share one small list of rows, whose sequence, order,
 * visibility and bucket decide the results. A changed row can therefore break several tests at
 * once.
 */
import { expect, test } from 'vitest';
import type { StatusRow } from '../records/task.ts';
import {
  doneStatuses,
  getNextStage,
  getNumericStatus,
  isDoneStatus,
  newTaskStatus,
  resolveStatusRow,
} from './statuses.ts';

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
  // A missing order counts as 0, so draft stands before qa with its 2; the hidden secret, at 1, is
  // passed over.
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
  expect(doneStatuses(rows)).toEqual(['completed', 'closed', 'live']);
  // Progress is looked up in a Map, so "toString" is unknown instead of finding an inherited
  // property.
  expect(['open', 'reviewed', 'toString'].map(getNumericStatus)).toEqual([0, 6.5, -1]);
});

test.each([
  ['open', '', 'open'],
  ['open', 'live,qa,open', 'open'],
  ['the first unfinished one', 'live,qa', 'qa'],
  ['open, where nothing fits', 'live', 'open'],
])('a new task begins as %s', (_, status_list, status) => {
  // An empty list allows every status. Where only the finished live is allowed, the answer is
  // open, although the project doesn't list it.
  expect(newTaskStatus([...rows, row('open')], { status_list })).toBe(status);
});
