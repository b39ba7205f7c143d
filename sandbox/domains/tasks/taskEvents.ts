import type { Task } from '#core/records/task.ts';
import { membersPresent } from '../../admit.ts';
import type { Call } from '../../call.ts';
import type { Records } from '../../records.ts';
import type { CompanyUserRow } from '../accounts/peopleRecords.ts';
import { wantsNotice } from '../chat/notifications.ts';
import type { TaskRow, TaskUserRow } from './taskRecords.ts';
import { isOn, taskRecord, taskRecords, taskUserRecord, isSeenBy } from './tasks.ts';

/** Whom an event about a task reaches: everybody who sees it on a page now. */
export function readersOf(task: TaskRow, records: Records): CompanyUserRow[] {
  return membersPresent(records).filter((me) => sees(me, task, records));
}

export function sees(me: CompanyUserRow, task: TaskRow, records: Records): boolean {
  return !task.deleted_at && isSeenBy(task, { records, me });
}

/** Tells all others who see a new task of it. Whoever made it has it from the answer. */
export function notifyOfNewTask(task: TaskRow, message: string, call: Call): void {
  const { records, me, notify } = call;
  for (const reader of readersOf(task, records)) {
    if (reader.id === me.id) continue;
    // Those who are put on the task are told of that instead.
    const isTold = !isOn(task, reader.id, records) && wantsNotice(reader, 'taskAdded', task.project_id, records);
    notify(reader.user_id, {
      item_type: 'NEW_TASK',
      new_task: JSON.stringify(taskRecord(task, { ...call, me: reader })),
      task_id: task.id,
      user: { id: me.user_id },
      title: task.title,
      message,
      createdAt: task.created_at,
      link: taskLink(task.id),
      users_list: [reader.user_id],
      users_to_notify: isTold ? [reader.user_id] : [],
    });
  }
}

/** Brings a changed task into the lists of all who see it, each with what he or she may know of it. */
export function notifyOfTask(
  task: TaskRow,
  call: Call,
  readers = readersOf(task, call.records),
  more: { readonly action?: string } = {},
): void {
  for (const me of readers) {
    call.notify(me.user_id, { ...changeOf(taskRecord(task, { ...call, me }), me, call), ...more });
  }
}

/** The same for many tasks, deleted ones too, without a search through all records for each. */
export function notifyOfTasks(tasks: readonly TaskRow[], call: Call): void {
  const { records, notify } = call;
  for (const me of membersPresent(records)) {
    const seen = tasks.filter((task) => isSeenBy(task, { records, me }));
    for (const task of taskRecords(seen, { ...call, me })) notify(me.user_id, changeOf(task, me, call));
  }
}

const changeOf = (task: Task, { user_id }: CompanyUserRow, { me }: Call) => ({
  item_type: 'UPDATE_TASK',
  updated_task: JSON.stringify(task),
  company_user_id: me.id,
  users_list: [user_id],
});

/** Tells how somebody works on a task or plans with it, or that he or she has left it. */
export function notifyOfTaskUser(
  item_type: 'TASK_USER' | 'DELETE_TASK_USER',
  link: TaskUserRow,
  task: TaskRow,
  call: Call,
): void {
  for (const { user_id } of readersOf(task, call.records)) {
    call.notify(user_id, {
      item_type,
      task_user: JSON.stringify(taskUserRecord(link, call)),
      task_id: task.id,
      company_user_id: link.company_user_id,
      users_list: [user_id],
    });
  }
}

/** The address of a task within the web client. */
export const taskLink = (taskId: string) => `/?task_id=${taskId}`;
