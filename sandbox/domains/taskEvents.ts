import type { Call } from '../call.ts';
import type { CompanyUserRow } from '../demo/people.ts';
import type { TaskRow, TaskUserRow } from '../demo/tasks.ts';
import type { Records } from '../records.ts';
import { taskRecord, taskUserRecord, visibleTasks } from './tasks.ts';

/** Everybody who sees a task. */
export function readersOf(task: TaskRow, records: Records): CompanyUserRow[] {
  return records.companyUsers.filter(
    (me) =>
      me.status === 'active' &&
      me.user_role !== 'worker' &&
      visibleTasks({ records, me }).some(({ id }) => id === task.id),
  );
}

/** Whether a member's pages show that company now, and not another of his or hers. */
export function isPresent({ user_id, company_id }: CompanyUserRow, { users }: Records): boolean {
  return users.some((user) => user.id === user_id && user.current_company_id === company_id);
}

/** Whom an event about a task reaches. */
export function readersNow(task: TaskRow, records: Records): CompanyUserRow[] {
  return readersOf(task, records).filter((member) => isPresent(member, records));
}

/** Brings a changed task into the lists of all who see it, each with what he or she may know of it. */
export function tellTask(task: TaskRow, call: Call): void {
  for (const me of readersNow(task, call.records)) {
    call.tell([me.user_id], {
      item_type: 'UPDATE_TASK',
      updated_task: JSON.stringify(taskRecord(task, { ...call, me })),
      company_user_id: call.me.id,
      users_list: [me.user_id],
    });
  }
}

/** Tells how somebody works on a task or plans with it, or that he or she has left it. */
export function tellTaskUser(
  item_type: 'TASK_USER' | 'DELETE_TASK_USER',
  link: TaskUserRow,
  task: TaskRow,
  call: Call,
): void {
  const users_list = readersNow(task, call.records).map(({ user_id }) => user_id);
  call.tell(users_list, {
    item_type,
    task_user: JSON.stringify(taskUserRecord(link, call)),
    task_id: task.id,
    company_user_id: link.company_user_id,
    users_list,
  });
}

/** The address of a task within the web client. */
export const taskLink = (taskId: string) => `/?task_id=${taskId}`;
