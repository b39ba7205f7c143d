import { groupBy } from '#core/lib/groupBy.ts';
import type { Task, TaskFile, TaskUser } from '#core/records/task.ts';
import { type Call, found } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import type { Records } from '../../records.ts';
import { isQuiet, unreadMessages } from '../chat/unread.ts';
import { contractHeadroom } from '../contracts/contractHeadroom.ts';
import { visibleProjects } from '../projects/projects.ts';
import { isDismissed } from './listings.ts';
import { vaultsOf } from './taskFiles.ts';
import type { TaskRow, TaskUserRow } from './taskRecords.ts';
import { clientCompanyOf, isTicketOf, taskMessages } from './taskRooms.ts';

type Reader = Pick<Call, 'records' | 'me' | 'clock'>;

/** The company's tasks without the deleted ones; to a guest those of the projects that he or she sees. Own tickets too. */
export function visibleTasks(call: Pick<Call, 'records' | 'me'>): TaskRow[] {
  const isSeen = visibility(call);
  return call.records.tasks.filter((row) => !row.deleted_at && isSeen(row));
}

/** Those of them that are deleted and can be brought back. */
export function deletedTasks(call: Pick<Call, 'records' | 'me'>): TaskRow[] {
  const isSeen = visibility(call);
  return call.records.tasks.filter((row) => row.deleted_at && isSeen(row));
}

/** Whether the person who asks may see a task, or could before it was deleted. */
export const isSeenBy = (task: TaskRow, call: Pick<Call, 'records' | 'me'>) => visibility(call)(task);

function visibility(call: Pick<Call, 'records' | 'me'>): (task: TaskRow) => boolean {
  const { me } = call;
  const isGuest = me.user_role === 'guest_user';
  const projects = new Set<string | null>(isGuest ? visibleProjects(call).map((project) => project.id) : []);
  return (row) =>
    (isGuest ? projects.has(row.project_id) : row.owner_company_id === me.company_id) || isTicketOf(me, row);
}

/** A task that the person who asks may see. */
export const findTask = (id: unknown, call: Pick<Call, 'records' | 'me'>): TaskRow =>
  found(visibleTask(id, call), 'Task');

export function visibleTask(id: unknown, call: Pick<Call, 'records' | 'me'>): TaskRow | undefined {
  const task = call.records.tasks.find((row) => row.id === id);
  return task && !task.deleted_at && isSeenBy(task, call) ? task : undefined;
}

/** Whether somebody works on a task or owns it. */
export function isOn(task: TaskRow, companyUserId: number, { taskUsers }: Pick<Records, 'taskUsers'>): boolean {
  return taskUsers.some((row) => row.task_id === task.id && row.company_user_id === companyUserId);
}

/** Where a task's people, messages and sub-tasks stand. */
type Around = { readonly [List in 'taskUsers' | 'messages' | 'tasks']: Readonly<Records[List]> };

/** Many tasks as answers carry them, without a search through all records for each. */
export function taskRecords(tasks: readonly TaskRow[], call: Reader): Task[] {
  const { records } = call;
  const people = groupBy(records.taskUsers, (row) => row.task_id);
  const messages = groupBy(records.messages, (row) => row.chat_id);
  const parts = groupBy(records.tasks, (row) => row.parent_task_id);
  return tasks.map((task) =>
    taskRecord(task, call, {
      taskUsers: people.get(task.id) ?? [],
      messages: messages.get(task.id) ?? [],
      tasks: parts.get(task.id) ?? [],
    }),
  );
}

/** A task as answers carry it. What it costs is for owners, contracts are for the team. */
export function taskRecord(task: TaskRow, call: Reader, around: Around = call.records): Task {
  const { tag_ids, worker_payout_approved_at, worker_payout_company_user_id: _worker, next_made: _next, ...row } = task;
  const { records, me } = call;
  const links = around.taskUsers.filter((link) => link.task_id === row.id);
  const mine = links.find((link) => link.company_user_id === me.id);
  const messages = taskMessages(task, call, around.messages);
  const lastMessage = messages.at(-1);
  const last_message_at = lastMessage ? serverTime(new Date(lastMessage.timestamp)) : null;
  const unread = unreadMessages({ messages, chatPlaces: records.chatPlaces }, me);
  const quiet = unread.filter((message) => isQuiet(message, records, me));
  const isOwner = me.user_role === 'admin';
  const isGuest = me.user_role === 'guest_user';
  return {
    ...row,
    project_contract_id: isGuest ? null : row.project_contract_id,
    fixed_price: isOwner ? row.fixed_price : null,
    worker_fixed_payout: isOwner ? row.worker_fixed_payout : null,
    worker_payout_approved: worker_payout_approved_at !== null,
    client_company_id: clientCompanyOf(task, records),
    files: withVaultMarks(task, records),
    users: links.map(({ company_user_id }) => ({ company_user_id })),
    task_users: links.map((link) => taskUserRecord(link, call)),
    tags: records.tags.filter((tag) => tag_ids.includes(tag.id)),
    child_task_id: around.tasks.some((other) => other.parent_task_id === row.id && !other.deleted_at),
    is_dismissed: isDismissed(task, call),
    is_unseen: mine?.is_unseen ?? false,
    job_board_meta: row.status === 'available' && !isGuest ? contractHeadroom(task, call) : null,
    last_message_at,
    last_task_message_created_at: last_message_at,
    num_unread_messages: unread.length - quiet.length,
    has_quiet_unread: quiet.length > 0,
  };
}

function withVaultMarks(task: TaskRow, records: Records): readonly TaskFile[] {
  const vaults = vaultsOf(task, records);
  if (vaults.length === 0) return task.files;
  return task.files.map((file) =>
    vaults.some((row) => row.resource_id === file.id) ? { ...file, has_vault_data: true } : file,
  );
}

/** Those who are on some tasks, as answers carry them. */
export function taskUserRecords(tasks: readonly Pick<TaskRow, 'id'>[], call: Pick<Call, 'records'>): TaskUser[] {
  const ids = new Set(tasks.map(({ id }) => id));
  return call.records.taskUsers.filter((row) => ids.has(row.task_id)).map((row) => taskUserRecord(row, call));
}

/** A person's own view of a task as answers carry it. */
export function taskUserRecord(
  { is_unseen: _unseen, ...row }: TaskUserRow,
  { records }: Pick<Call, 'records'>,
): TaskUser {
  const member = records.companyUsers.find(({ id }) => id === row.company_user_id)!;
  return { ...row, user: { id: member.user_id, name: member.name } };
}
