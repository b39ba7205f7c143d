/*
 * Runs one task at a time through the sorting and checks the section it lands in and the reason it
 * is given. The rows also pin down the order of the reasons, by giving tasks that more than one
 * would fit. A last test covers tasks that are already planned.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import type { Task, TaskUser } from '#core/records/task.ts';
import { ME } from '#testing/samples/person.ts';
import { sampleStatus, sampleTask, sampleTaskUser } from '#testing/samples/task.ts';
import { todaySections } from './todaySections.ts';

const today = '2026-11-12';
// Days are counted from the clock, so it has to agree with the `today` that is passed in.
beforeEach(() => vi.setSystemTime(new Date(`${today}T12:00:00`)));

/**
 * A status with its own name in the done bucket, which shows that a task counts as finished by its
 * bucket and not by the word "done". The last row of the table relies on it.
 */
const statuses = [sampleStatus({ value: 'live', bucket: 'done' })];
const sort = (tasks: readonly Task[], taskUsers: readonly TaskUser[] = [], plan = {}) =>
  todaySections({ today, me: ME, tasks, taskUsers, statuses, plan, projectIds: [] });

// A row without title and reason expects the task in no section. The first row counts calendar
// days: 23:59:59 yesterday is only some twelve hours before the mocked noon, yet it is "1 day past
// due". An urgent task that is three days late comes under Overdue, as the date is asked before
// the priority. A next working day in the future hides even an overdue task.
test.each<[Partial<Task>, Partial<TaskUser>, string?, string?]>([
  [{ due_date: '2026-11-11 23:59:59' }, {}, 'Overdue', '1 day past due'],
  [{ due_date: '2026-11-09', priority: 'urgent' }, {}, 'Overdue', '3 days past due'],
  [{ due_date: today, priority: 'urgent' }, {}, 'Due Today', 'Due today'],
  [{ priority: 'urgent', due_date: '2026-11-13' }, {}, 'High Priority & Urgent', 'Urgent priority'],
  [{ priority: 'high' }, {}, 'High Priority & Urgent', 'Critical priority'],
  [{ priority: 'new', status: 'reopened' }, {}, 'Needs Attention', 'New - needs triage'],
  [{ status: 'reopened' }, {}, 'Needs Attention', 'Reopened - needs attention'],
  [{ status: 'need-info' }, {}, 'Needs Attention', 'Needs info from you'],
  [{ status: 'need-estimate' }, {}, 'Needs Attention', 'Needs estimate'],
  [{ priority: 'new', status: 'hold' }, {}],
  [{ status: 'in-progress' }, { next_work_day: today }, 'In Progress', 'In progress'],
  [{}, { next_work_day: '2026-11-10' }, 'Starred for Today', 'Starred for today'],
  [{ due_date: '2026-11-13' }, {}, 'Due Tomorrow', 'Due tomorrow'],
  [{ due_date: '2026-11-14' }, {}],
  [{ due_date: '2026-11-09' }, { next_work_day: '2026-11-13' }],
  [{ due_date: '2026-11-09', is_on_hold: true }, {}],
  [{ due_date: '2026-11-09', status: 'live' }, {}],
])('%j with %j wants attention: %s', (fields, own, title, reason) => {
  // All seven sections come back, so the empty ones are dropped before comparing. What remains
  // also proves that a task is in one section only.
  const found = sort([sampleTask(fields)], [sampleTaskUser(own)]).filter(({ tasks }) => tasks.length > 0);
  const shown = found.map((section) => [section.title, section.tasks[0]!._todayReason]);
  expect(shown).toEqual(title ? [[title, reason]] : []);
});

test('what is planned wants no attention', () => {
  const tasks = ['a1', 'a2'].map((id) => sampleTask({ id, due_date: today }));
  // Planned for two days later, not for today: any day from today on is enough to take a1 out.
  const found = sort(tasks, [], { '2026-11-14': [{ id: 'a1' }] }).flatMap((section) => section.tasks);
  expect(found.map(({ id }) => id)).toEqual(['a2']);
});
