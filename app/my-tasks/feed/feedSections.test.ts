import { beforeEach, expect, test, vi } from 'vitest';
import { ME } from '#testing/samples/person.ts';
import { sampleBlocker, sampleStatus, sampleTask, sampleTaskUser } from '#testing/samples/task.ts';
import { type FeedSection, feedSections, laterSections, reasonText, waitingSections } from './feedSections.ts';
import { worklistSections } from './worklistSections.ts';

const today = '2026-11-12'; // a Thursday: three business days before is Monday, ten is October 29
beforeEach(() => vi.setSystemTime(new Date(`${today}T10:00:00Z`))); // the same day nearly everywhere

const statuses = [sampleStatus({ value: 'live', bucket: 'done' })];

/** Quiet since September, so that only the backlog can have it. */
const quiet = { changed_status_at: '2026-09-01 12:00:00', updated_at: '2026-09-01 12:00:00' };
const draw = (sections: readonly FeedSection[]) =>
  sections
    .map(({ title, entries }) => `${title}: ${entries.map((entry) => reasonText(entry) ?? 'no reason').join()}`)
    .join();

test.each([
  ['Due & Overdue: 1 day past due', { due_date: '2026-11-11 00:00:00' }, {}],
  ['Due & Overdue: 3 days past due', { due_date: '2026-11-09 23:00:00' }, { next_work_day: today }],
  ['Due & Overdue: Due today', { due_date: today }, undefined],
  ['Due Soon: Due tomorrow', { due_date: '2026-11-13' }, { next_work_day: '2026-11-13' }],
  ['Due Soon: Due in 3 days', { due_date: '2026-11-15' }, {}],
  ['', { last_message_at: '2026-11-12 08:00:00' }, { next_work_day: today }],
  ['Recent Activity: Active 2 hours ago', { last_message_at: '2026-11-12 08:00:00' }, {}],
  ['Recent Activity: Active 3 days ago', { updated_at: '2026-11-09 10:00:00' }, {}],
  ['Triage: Active 7 days ago', { changed_status_at: '2026-11-05 10:00:00' }, {}],
  ['', { changed_status_at: '2026-11-05 10:00:00' }, undefined],
  ['Backlog (1 of 1): Last active 2 months ago', {}, {}],
  ['', { last_message_at: '2026-11-11 10:00:00' }, { parked_at: '2026-11-12T08:00:00.000Z' }],
  ['Backlog (1 of 1): Last active 2 months ago', { due_date: today }, { parked_at: '2026-11-12T08:00:00.000Z' }],
  ['', { due_date: today, status: 'closed' }, {}],
  ['', { due_date: '2026-11-11', status: 'live' }, {}],
])('feed: "%s"', (drawn, fields, own) => {
  const source = { tasks: [sampleTask({ ...quiet, ...fields })], taskUsers: own ? [sampleTaskUser(own)] : [] };
  expect(draw(feedSections({ ...source, statuses, me: ME, today, projectIds: [] }))).toBe(drawn);
});

test('what others wait for and what is saved for later stand alone, also outside the own tasks', () => {
  const tasks = [
    sampleTask({ id: 'a' }),
    sampleTask({ id: 'b', parent_task_id: 'a' }),
    sampleTask({ status: 'closed' }),
    sampleTask({ status: 'live' }),
  ];
  const taskUsers = [sampleTaskUser({ task_id: 'b', later_at: '2026-11-01 12:00:00' })];
  const source = { tasks, taskUsers, statuses, me: ME, today, projectIds: [] };
  expect(draw(waitingSections(source))).toBe('Waiting on Me: Waiting on you,Waiting on you');
  expect(draw(laterSections(source))).toBe('Later: Saved for later');
});

test.each([
  ['Past due: Set for today', { due_date: '2026-11-11' }, { next_work_day: '2026-11-10' }],
  ['Past due: Overdue 2d', { due_date: '2026-11-10', priority: 'high' }, {}],
  ['Critical: Due today', { due_date: today, priority: 'high' }, {}],
  ['Urgent: Urgent', { due_date: '2026-11-13', priority: 'urgent' }, {}],
  ['Stale: Due in 2d', { due_date: '2026-11-14', changed_status_at: '2026-10-22 09:00:00' }, {}],
  ['Backlog: In progress', { status: 'in-progress', changed_status_at: '2026-10-22 10:00:01' }, {}],
  ['Backlog: Low priority', { priority: 'low' }, undefined],
  ['', { status: 'hold' }, {}],
  ['', { due_date: '2026-11-11', status: 'live' }, {}],
  ['', {}, { next_work_day: '2026-11-13' }],
  ['', {}, { later_at: '2026-11-01 12:00:00' }],
  ['', {}, { snooze_until: '2026-11-13' }],
  ['', {}, { today_dismissed_on: today }],
  ['Backlog: no reason', {}, { today_dismissed_on: '2026-11-11', snooze_until: today }],
  ['', { owner: ME }, { company_user_id: 7 }],
] as const)('worklist: "%s"', (drawn, fields, own) => {
  const tasks = [sampleTask({ changed_status_at: '2026-11-10 12:00:00', ...fields })];
  const taskUsers = own ? [sampleTaskUser(own)] : [];
  const source = { tasks, taskUsers, statuses, me: ME, today, projectIds: [], blockers: {} };
  expect(draw(worklistSections(source))).toBe(drawn);
});

test('what waits for the person comes first, and within a section what they planned for today', () => {
  const tasks = ['a', 'b', 'c'].map((id) => sampleTask({ id, ...quiet }));
  const taskUsers = [sampleTaskUser({ task_id: 'c', next_work_day: today })];
  const source = { tasks, taskUsers, statuses, me: ME, today, projectIds: [], blockers: { b: sampleBlocker() } };
  expect(draw(worklistSections(source))).toBe('Waiting for me: Waiting on you,Stale: Set for today,no reason');
});
