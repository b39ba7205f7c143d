/*
 * Sets the dates by which people plan their tasks, kept on the row that links a person to a task.
 * All requests end in plan, which checks the date, notes a missed day, stores the mark and sends
 * the event. One request names a row by its id; the others name a task and use the caller's own
 * row, which ownRow makes when there is none.
 */
import { type Call, found, invalid, Refusal, type Routes } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import { change } from '../../rows.ts';
import { todayOf } from '../../zones.ts';
import { isDone } from '../company/statuses.ts';
import { notifyOfTaskUser } from './taskEvents.ts';
import { notifyOfNews } from './taskNews.ts';
import { moveOf, putOnTask } from './taskPeople.ts';
import type { TaskRow, TaskUserRow } from './taskRecords.ts';
import { findTask, taskUserRecord } from './tasks.ts';

/** How people plan with tasks. */
export const taskPlanning: Routes = {
  // Owners plan for others too.
  'PATCH task_users/<id>': {
    for: 'signed-in',
    answer(call) {
      const { records, me, sent, path } = call;
      const row = found(
        records.taskUsers.find(({ id }) => id === Number(path.id)),
        'Task',
      );
      if (row.company_user_id !== me.id && me.user_role !== 'admin') {
        throw new Refusal(403, 'Everybody plans their own tasks.');
      }
      // The mark becomes a field name in plan, so just the listed ones pass. snooze_until is not
      // among them, as it has a request of its own that also clears the planned day.
      const known = MARKS.find((mark) => mark === sent.attribute);
      if (!known) throw invalid({ attribute: ['There is no such mark.'] });
      return { task_users: plan(row, known, sent.value, call) };
    },
  },

  'POST task-schedule/<taskId>': {
    for: 'signed-in',
    // A request without a day clears the plan.
    answer: (call) => ({ task_user: plan(ownRow(call), 'next_work_day', call.sent.next_work_day ?? null, call) }),
  },

  'POST task-snooze/<taskId>': {
    for: 'signed-in',
    answer(call) {
      // A task that is put off is on no day's plan.
      if (call.sent.snooze_until) plan(ownRow(call), 'next_work_day', null, call);
      // Gets the row anew, as the step above may have changed it. Ending a snooze does not bring
      // the earlier planned day back.
      return { task_user: plan(ownRow(call), 'snooze_until', call.sent.snooze_until ?? null, call) };
    },
  },
};

const MARKS = ['next_work_day', 'parked_at', 'later_at', 'today_dismissed_on'] as const;

/** Null clears the mark. */
function plan(row: TaskUserRow, mark: (typeof MARKS)[number] | 'snooze_until', value: unknown, call: Call) {
  const task = findTask(row.task_id, call);
  // Null passes, but a missing value or an empty text is refused like any other text that is no
  // date.
  if (value !== null && (typeof value !== 'string' || Number.isNaN(Date.parse(value)))) {
    throw invalid({ [mark]: ['That is no date.'] });
  }
  // Must run before the change, since it reads the day that is about to be replaced.
  if (mark === 'next_work_day') noteSlip(row, task, call);
  // Marks ending in '_at' keep a moment, the others a day: '2026-03-04T09:00:00Z' is kept as
  // '2026-03-04' for next_work_day. The day is cut from the text as sent, with no change of time
  // zone.
  const asKept = (text: string) => (mark.endsWith('_at') ? serverTime(new Date(text)) : text.slice(0, 10));
  const changed = change(call.records.taskUsers, row, { [mark]: value && asKept(value) });
  notifyOfTaskUser('TASK_USER', changed, task, call);
  return taskUserRecord(changed, call);
}

/** A task that gets another day was not finished on the one that has passed, for whoever was to work on it. */
function noteSlip({ task_id, company_user_id, next_work_day }: TaskUserRow, task: TaskRow, call: Call): void {
  const { slips, companyUsers } = call.records;
  const person = companyUsers.find(({ id }) => id === company_user_id)!;
  // Days written as year, month and day compare as text in the order of time. With '2026-03-02'
  // planned, nothing is noted on that day itself, but it is on '2026-03-03'. Today is that of the
  // person whose row it is, even when an admin plans for them.
  if (!next_work_day || next_work_day >= todayOf({ ...call, me: person }) || isDone(task, call.records)) return;
  const isNoted = slips.some((row) => row.task_id === task_id && row.scheduled_for === next_work_day);
  if (!isNoted) slips.push({ task_id, company_user_id, scheduled_for: next_work_day });
}

/** Whoever plans a task is on it from then on. */
function ownRow(call: Call): TaskUserRow {
  const { records, me, path } = call;
  const task = findTask(path.taskId, call);
  const known = records.taskUsers.find((row) => row.task_id === task.id && row.company_user_id === me.id);
  if (known) return known;
  // Sends no TASK_USER event here, because plan sends one for the row it gets. The chat says that
  // the caller joined the task.
  const row = putOnTask(task, me.id, 'assigned', call);
  notifyOfNews(moveOf('ASSIGNED_TASK', me.id, task, call), task, call);
  return row;
}
