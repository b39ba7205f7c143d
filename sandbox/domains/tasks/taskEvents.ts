import { membersPresent } from '../../admit.ts';
import type { Call } from '../../call.ts';
import type { Records } from '../../records.ts';
import type { CompanyUserRow } from '../accounts/peopleRecords.ts';
import type { TaskRow, TaskUserRow } from './taskRecords.ts';
import { taskRecord, taskUserRecord, visibleTasks } from './tasks.ts';

/** Whom an event about a task reaches: everybody who sees it on a page now. */
export function readersOf(task: TaskRow, records: Records): CompanyUserRow[] {
  return membersPresent(records).filter((me) => sees(me, task, records));
}

export function sees(me: CompanyUserRow, task: TaskRow, records: Records): boolean {
  return visibleTasks({ records, me }).some(({ id }) => id === task.id);
}

/** Brings a changed task into the lists of all who see it, each with what he or she may know of it. */
export function notifyOfTask(task: TaskRow, call: Call): void {
  for (const me of readersOf(task, call.records)) {
    call.notify(me.user_id, {
      item_type: 'UPDATE_TASK',
      updated_task: JSON.stringify(taskRecord(task, { ...call, me })),
      company_user_id: call.me.id,
      users_list: [me.user_id],
    });
  }
}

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
