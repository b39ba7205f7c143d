/*
 * Copies a finished recurring task into a new one with the next due date, carries its people over
 * and hands the series on. The new row and its people must exist before the old task is changed,
 * because that change stores them as they were made. Everybody concerned then hears of the old
 * task first and the new one after it.
 */
import { randomUUID } from 'node:crypto';
import { newTaskStatus } from '#core/lib/statuses.ts';
import type { Call } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import { change } from '../../rows.ts';
import { todayOf } from '../../zones.ts';
import { workflowOf } from '../company/statuses.ts';
import { nextOccurrence } from './nextOccurrence.ts';
import { asMade } from './takeNextBack.ts';
import { notifyOfNewTask, notifyOfTask } from './taskEvents.ts';
import { taskFiles } from './taskFiles.ts';
import { putOnTask } from './taskPeople.ts';
import type { TaskRow } from './taskRecords.ts';
import { taskRecord, taskUserRecord } from './tasks.ts';
import { hasLeft, standInFor, workersOn } from './workersOn.ts';

/** Makes the next task of a series whose present one is finished, with the same people but for those who have left. */
export function repeatTask(task: TaskRow, call: Call) {
  const { records, clock } = call;
  const now = serverTime(clock.now());
  const due = nextOccurrence(task, todayOf(call));
  const project = records.projects.find(({ id }) => id === task.project_id);
  // The record of an earlier next task belongs to the old row and must not be copied into the new
  // one.
  const { next_made: _former, ...repeated } = task;
  // What came of the old round is cleared: payout approval, branch, pull request and status
  // change. `recurrence_active` is copied as it stands, so this has to happen before the old task
  // is switched off below.
  const next: TaskRow = {
    ...repeated,
    id: randomUUID(),
    status: newTaskStatus(workflowOf(records, task.owner_company_id), project),
    due_date: `${due} 00:00:00`,
    owner: task.owner && hasLeft(task.owner, records) ? standInFor(task, records) : task.owner,
    files: taskFiles(task.files, { ...task, files: [] }, records),
    worker_payout_approved_at: null,
    branch: null,
    pr: null,
    changed_status_at: null,
    changed_status_by: null,
    created_at: now,
    updated_at: now,
  };
  records.tasks.push(next);
  const staying = records.taskUsers.filter((row) => row.task_id === task.id && !hasLeft(row.company_user_id, records));
  const roles = new Map(staying.map((row) => [row.company_user_id, row.role]));
  // Adds workers who have no row of their own on the task, without overwriting the role of those
  // who have one.
  for (const id of workersOn(task, records)) if (!roles.has(id)) roles.set(id, 'assigned');
  if (next.owner && !roles.has(next.owner)) roles.set(next.owner, 'owner');
  const people = [...roles].map(([id, role]) => putOnTask(next, id, role, call));
  const next_made = { task: next, people: people.map(asMade) };
  // Only one task of the series stays active. `next_made` keeps the new task and its people as
  // they are at this moment, before anybody can change them.
  notifyOfTask(change(records.tasks, task, { recurrence_active: false, next_made }), call);

  notifyOfNewTask(next, `Due again on ${due}`, call); // whoever finished the task gets the next one with the answer
  return {
    recurring_next_task: taskRecord(next, call),
    recurring_next_task_users: people.map((row) => taskUserRecord(row, call)),
  };
}
