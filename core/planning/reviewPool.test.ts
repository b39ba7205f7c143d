/*
 * Puts sample tasks through `reviewPool` on a fixed day. The first table asks of a single task
 * whether it belongs to the backlog at all; the second takes whole backlogs and checks how many
 * tasks a day should bring and which ones, by age.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { ME } from '#testing/samples/person.ts';
import { sampleStatus, sampleTask, sampleTaskUser } from '#testing/samples/task.ts';
import { reviewPool } from './reviewPool.ts';

const today = '2026-11-12'; // a Thursday: ten business days before is October 29
beforeEach(() => vi.setSystemTime(new Date(`${today}T10:00:00Z`))); // the same day nearly everywhere

const statuses = [sampleStatus({ value: 'live', bucket: 'done' })];
/**
 * August 1 is more than 60 days back, so a task with these values lands among the oldest unless a
 * row overrides them.
 */
const old = { owner: ME, changed_status_at: '2026-08-01 12:00:00', updated_at: '2026-08-01 12:00:00' };

// The fields go over `old`; the third value is the person's own row for the task, where `{}` means
// a row with sample values and undefined means no row. The limits are inclusive: due in three days
// or edited on October 29 still keeps a task out.
test.each([
  ['an old task of the own', {}, undefined, true],
  ['of somebody else', { owner: 7 }, undefined, false],
  ['of somebody else, with the person on it', { owner: 7 }, {}, true],
  ['nobody has ever touched it', { changed_status_at: null }, undefined, true],
  ['due in three days', { due_date: '2026-11-15 00:00:00' }, undefined, false],
  ['due in four days', { due_date: '2026-11-16 00:00:00' }, undefined, true],
  ['planned for a day that passed', {}, { next_work_day: '2026-11-09' }, false],
  ['planned for later', {}, { next_work_day: '2026-11-13' }, true],
  ['edited ten business days ago', { updated_at: '2026-10-29 10:00:00' }, undefined, false],
  ['edited the day before', { updated_at: '2026-10-28 10:00:00' }, undefined, true],
  ['overdue, but reviewed since', { due_date: '2026-11-01' }, { parked_at: '2026-11-02T08:00:00.000Z' }, true],
  ['reviewed before its last message', { due_date: '2026-11-01' }, { parked_at: '2026-07-01T08:00:00.000Z' }, false],
  ['reviewed, with news of last week', { last_message_at: '2026-11-05 12:00:00' }, { parked_at: today }, false],
  ['on hold', { is_on_hold: true }, undefined, false],
  ['done', { status: 'completed' }, undefined, false],
  ["done by the company's own workflow", { status: 'live' }, undefined, false],
  ['a sub-task', { parent_task_id: 'b1' }, undefined, false],
  ['of another project', { project_id: 'p2' }, undefined, false],
])('backlog: %s', (_, fields, own, isIn) => {
  const tasks = [sampleTask({ project_id: 'p1', ...old, ...fields })];
  const rows = own ? [sampleTaskUser(own)] : [];
  // One task gives a target of 1, since round(1 / 63) is 0 and the minimum is 1, so a task that
  // belongs is surely picked.
  expect(reviewPool(tasks, rows, ME, { today, statuses, projectIds: ['p1'] }).ids).toEqual(isIn ? ['a1'] : []);
});

/** So many tasks of each age, the most recent first. */
const backlog = (recent: number, medium: number, ancient: number) =>
  Object.entries({ r: [recent, '2026-10-20'], m: [medium, '2026-10-01'], o: [ancient, '2026-06-01'] } as const).flatMap(
    ([name, [count, day]]) =>
      Array.from({ length: count }, (_, at) =>
        sampleTask({ ...old, id: `${name}${at + 1}`, changed_status_at: `${day} 12:00:${59 - at}` }),
      ).toReversed(),
  );

// With 40 tasks the target is round(40 / 63) = 1, yet two come: the shares of recent and middle
// are each rounded up to 1 and not cut back. With 12 tasks in 2 days it is 6, with shares 3, 2 and
// 1; only one recent task exists, so o2 and o3 fill up.
test.each([
  [backlog(0, 0, 0), undefined, 0, ''],
  [backlog(20, 20, 0), undefined, 1, 'r1 m1'],
  [backlog(30, 30, 40), undefined, 2, 'r1 m1'],
  [backlog(0, 0, 40), 10, 4, 'o1 o2 o3 o4'],
  [backlog(1, 2, 9), 2, 6, 'r1 m1 m2 o1 o2 o3'],
  [backlog(10, 10, 10), 3, 10, 'r1 r2 r3 r4 r5 m1 m2 m3 o1 o2'],
])('a day brings its part of the backlog, most of it recent', (tasks, cycle, target, ids) => {
  // Within each age the tasks come in oldest first, so the expected order depends on the pool's
  // own sorting.
  const pool = reviewPool(tasks, [], ME, { today, statuses, cycle });
  expect(pool).toEqual({ ids: ids ? ids.split(' ') : [], total: tasks.length, target });
});
