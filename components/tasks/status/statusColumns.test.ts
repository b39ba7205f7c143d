/*
 * Checks how a workflow is split into columns by bucket, and which status is suggested after the
 * current one. Both tests share one list of statuses, and the suggestions are made from columns
 * that toStatusColumns has built, so a change in how columns are filled or ordered shows up in
 * both.
 */
import { expect, test } from 'vitest';
import { sampleStatus } from '#testing/samples/task.ts';
import { suggestNextStatus, toStatusColumns } from './statusColumns.ts';

/** A server may know other buckets, and other ways to write yes and no. */
const row = (value: string, bucket: string, others: object = {}) =>
  Object.assign(sampleStatus({ value }), { bucket }, others);

/**
 * The rows stand out of order: 'reviewed' with order 9 comes before 'turned-in' with order 5, and
 * the one with an unknown bucket comes first. The right order in a result can therefore come only
 * from sorting. The rows that are off hold 0 and '0', and neither may appear in a column.
 */
const WORKFLOW = [
  row('archived', 'elsewhere'),
  row('reviewed', 'review', { order: 9 }),
  row('turned-in', 'review', { order: 5 }),
  row('open', 'planning'),
  row('estimated', 'planning'),
  row('doing', 'doing', { order: 2 }),
  row('off', 'doing', { visible: 0 }),
  row('off too', 'doing', { visible: '0' }),
  row('done', 'done'),
];

test('each bucket with visible statuses has a column, in their order, and the others come last', () => {
  const shown = (project?: { status_list: string }) =>
    toStatusColumns(WORKFLOW, project).map(({ title, rows }) => [title, ...rows.map(({ value }) => value)]);
  // An empty status_list leaves out no visible status, just as having no project does.
  expect(shown({ status_list: '' })).toEqual([
    ['Planning', 'open', 'estimated'],
    ['Active', 'doing'],
    ['Review', 'turned-in', 'reviewed'],
    ['Done', 'done'],
    ['Uncategorized', 'archived'],
  ]);
  // 'archived' isn't named here, so its column disappears along with its only row.
  expect(shown({ status_list: 'open,doing,reviewed,done' })).toEqual([
    ['Planning', 'open'],
    ['Active', 'doing'],
    ['Review', 'reviewed'],
    ['Done', 'done'],
  ]);
});

test.each([
  ['the next of the same bucket', 'open', '', 'estimated'],
  ['the first of the next bucket after the last of one', 'estimated', '', 'doing'],
  ['past a bucket that the project leaves out', 'estimated', 'estimated,reviewed', 'reviewed'],
  ['past the rest of its own bucket when it is not offered itself', 'turned-in', 'open,reviewed,done', 'done'],
  ['none after the last', 'done', '', undefined],
  ['none for a status without a bucket', 'archived', '', undefined],
  ['none of those without a bucket', 'done', 'done,archived', undefined],
])('suggests %s', (_, status, status_list, suggested) => {
  // For 'turned-in' with 'open,reviewed,done' the current status is not among the steps.
  // 'reviewed' shares its bucket and is passed over, so the first step of a later bucket is
  // 'done'.
  const current = WORKFLOW.find(({ value }) => value === status);
  expect(suggestNextStatus(current, toStatusColumns(WORKFLOW, { status_list }))?.value).toBe(suggested);
});
