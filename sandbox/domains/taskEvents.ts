import type { Call } from '../call.ts';
import { serverTime } from '../clock.ts';
import type { CompanyUserRow } from '../demo/people.ts';
import type { TaskRow, TaskUserRow } from '../demo/tasks.ts';
import type { Records } from '../records.ts';
import { taskRecord, taskUserRecord, visibleTasks } from './tasks.ts';

/** Everybody who sees a task and works in its company now. */
export function readersOf(task: TaskRow, records: Records): CompanyUserRow[] {
  return records.companyUsers.filter(
    (me) =>
      me.status === 'active' &&
      me.user_role !== 'worker' &&
      records.users.some((user) => user.id === me.user_id && user.current_company_id === me.company_id) &&
      visibleTasks({ records, me }).some(({ id }) => id === task.id),
  );
}

/** Brings a changed task into the lists of all who see it, each with what he or she may know of it. */
export function tellTask(task: TaskRow, call: Call): void {
  for (const me of readersOf(task, call.records)) {
    call.tell([me.user_id], {
      item_type: 'UPDATE_TASK',
      updated_task: JSON.stringify(taskRecord(task, { ...call, me })),
      company_user_id: call.me.id,
      users_list: [me.user_id],
    });
  }
}

/** Tells of a person who has come to a task, or left it. */
export function tellTaskUser(
  item_type: 'TASK_USER' | 'DELETE_TASK_USER',
  link: TaskUserRow,
  task: TaskRow,
  call: Call,
): void {
  const taskUser = taskUserRecord(link, call);
  const people = new Set([...readersOf(task, call.records).map(({ user_id }) => user_id), taskUser.user.id]);
  const users_list = [...people];
  call.tell(users_list, {
    item_type,
    task_user: JSON.stringify(taskUser),
    task_id: task.id,
    company_user_id: link.company_user_id,
    users_list,
  });
}

/** Raises a notice for people. Whoever caused it knows already. */
export function notifyOf(
  item_type: string,
  message: string,
  task: TaskRow,
  people: readonly CompanyUserRow[],
  { me, clock, tell }: Call,
): void {
  const users_to_notify = people.map((member) => member.user_id).filter((userId) => userId !== me.user_id);
  tell(users_to_notify, {
    item_type,
    task_id: task.id,
    company_user_id: me.id,
    title: task.title,
    message,
    createdAt: serverTime(clock.now()),
    link: taskLink(task.id),
    users_to_notify,
  });
}

/** The address of a task within the web client. */
export const taskLink = (taskId: string) => `/?task_id=${taskId}`;
