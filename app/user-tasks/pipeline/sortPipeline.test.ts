/*
 * Checks the reasons of single tasks and then the sorting of a whole list, both against one fixed
 * Wednesday afternoon. The first test passes that moment in, while the second leaves it to the
 * clock, which is why the timers are faked around each test.
 */
import dayjs from 'dayjs';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { Task } from '#core/records/task.ts';
import { sampleStatus, sampleTask, sampleTaskUser } from '#testing/samples/task.ts';
import { pipelineReasons } from './pipelineReasons.ts';
import { sortPipeline } from './sortPipeline.ts';

// A Wednesday; the server writes UTC.
const at = dayjs('2026-11-11 15:00');
/**
 * Cuts the ISO form down to "YYYY-MM-DD HH:mm:ss", still in UTC but without its zone.
 */
const hoursAgo = (hours: number) => at.subtract(hours, 'hour').toISOString().slice(0, 19).replace('T', ' ');

// sortPipeline is called below without `at`, so its default has to read this moment for the week
// and the ages to hold.
beforeEach(() => void vi.useFakeTimers({ now: at.toDate() }));
afterEach(() => void vi.useRealTimers());

/**
 * Old enough that a task with no other fields set has no reason to be raised.
 */
const LONG_AGO = '2026-01-01 10:00:00';
const task = (id: string, fields: Partial<Task> = {}) =>
  sampleTask({
    id,
    created_at: LONG_AGO,
    updated_at: LONG_AGO,
    changed_status_at: null,
    priority: 'regular',
    ...fields,
  });

// The pair of 71 and 73 hours stands on either side of the three-day limit. The fifth case shows a
// recent message outweighing an older change, and the last that empty times give no reason.
test.each<readonly [Partial<Task>, string | undefined, readonly string[]]>([
  [{ priority: 'high' }, '2026-11-15', ['Critical', 'Planned Sun']],
  [{ priority: 'urgent' }, '2026-11-12', ['Urgent', 'Planned tomorrow']],
  [{ updated_at: hoursAgo(71) }, '2026-11-11', ['Planned today', 'Touched 2d ago']],
  [{ updated_at: hoursAgo(73) }, undefined, []],
  [{ updated_at: hoursAgo(73), last_task_message_created_at: hoursAgo(2) }, undefined, ['Touched today']],
  [{ created_at: '', updated_at: '' }, undefined, []],
])('%j, planned for %s: %j', (fields, day, labels) => {
  expect(pipelineReasons(task('a', fields), day, at).map(({ label }) => label)).toEqual(labels);
});

test('what is worth raising stands in the bucket of its status, what has stood still for longest first', () => {
  const planned = (task_id: string, next_work_day: string) => sampleTaskUser({ task_id, next_work_day });
  const statuses = [sampleStatus({ value: 'open', bucket: 'planning' }), sampleStatus({ value: 'mine', bucket: null })];
  const urgent = { status: 'open', priority: 'urgent' } as const;
  const found = sortPipeline({
    tasks: [
      task('fresh', { ...urgent, changed_status_at: hoursAgo(24) }),
      task('stale', { ...urgent, changed_status_at: hoursAgo(24 * 8) }),
      task('quiet', { status: 'open' }),
      task('next monday', { status: 'open' }),
      task('monday', { status: 'open', changed_status_at: hoursAgo(24 * 7) }),
      task('snoozed', urgent),
      task('child', { ...urgent, parent_task_id: 'fresh' }),
      task('own', { ...urgent, status: 'mine' }),
      task('unknown', { ...urgent, status: 'gone' }),
    ],
    taskUsers: [planned('next monday', '2026-11-16'), planned('monday', '2026-11-12'), planned('monday', '2026-11-09')],
    statuses,
    snoozed: new Set(['snoozed']),
  });
  const idsIn = (entries: typeof found.uncategorized) => entries.map((entry) => entry.task.id);
  // Nine tasks less the child make 8. Without "quiet" and "next monday", which have no reason, and
  // "snoozed", 5 are left. The stalled ones are "stale", "own" and "unknown"; "monday", at exactly
  // seven days, is not yet among them.
  expect(found).toMatchObject({ total: 8, shown: 5, stalled: 3 });
  // In their stage for 8, 7 and 1 days.
  expect(found.buckets.map(({ entries }) => idsIn(entries))).toEqual([['stale', 'monday', 'fresh'], [], [], []]);
  // The status of "own" has a row with no bucket, and that of "unknown" has no row at all; both
  // end up here.
  expect(idsIn(found.uncategorized)).toEqual(['own', 'unknown']);
  // Planned by two people, for the 12th and the 9th: the earlier day wins, whatever the order of
  // the rows.
  expect(found.buckets[0]!.entries[1]!.reasons).toEqual([{ key: 'planned', label: 'Planned Mon' }]);
});
