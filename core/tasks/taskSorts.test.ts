/*
 * Sorts the same four tasks by several keys and compares the ids. The tasks are built so that
 * missing dates, equal ranks and an unknown status each affect some order.
 */
import { expect, test } from 'vitest';
import type { Task } from '#core/records/task.ts';
import { sampleTask } from '#testing/samples/task.ts';
import { sortTasks, type TaskSortKey } from './taskSorts.ts';

/**
 * Their order here matters, as equal ranks keep it: "late" and "same day" are due on one day, and
 * only the hours differ, which dueDay cuts off.
 */
const TASKS: readonly Partial<Task>[] = [
  { id: 'written about', created_at: '2026-01-01 08:00:00', last_task_message_created_at: '2026-11-12 09:00:00' },
  { id: 'late', created_at: '2026-01-03 08:00:00', due_date: '2026-11-02 17:00:00', status: 'in-progress' },
  { id: 'same day', created_at: '2026-01-04 08:00:00', due_date: '2026-11-02 00:00:00', status: 'made up' },
  {
    id: 'moved',
    created_at: '2026-01-02 08:00:00',
    due_date: '0000-00-00 00:00:00',
    changed_status_at: '2026-02-01 08:00:00',
    status: 'completed',
    updated_at: '2026-11-12 08:59:59',
  },
];
/**
 * The shared `updated_at` makes "late" and "same day" equal by activity; "moved" brings its own,
 * one second before the message of "written about".
 */
const tasks = TASKS.map((fields) => sampleTask({ updated_at: '2026-01-05 08:00:00', ...fields }));

test.each<[TaskSortKey, string]>([
  ['sort-due-date', 'late, same day, written about, moved'],
  ['first-status-updated', 'written about, late, same day, moved'],
  ['last-status-updated', 'moved, same day, late, written about'],
  ['sort-newest', 'same day, late, moved, written about'],
  ['sort-activity', 'written about, moved, late, same day'],
  ['least-complete', 'same day, written about, late, moved'],
  ['sort-user-desc', 'written about, late, same day, moved'], // as the server gave them
])('%s: %s', (key, order) => {
  expect(
    sortTasks(tasks, key)
      .map(({ id }) => id)
      .join(', '),
  ).toBe(order);
});
