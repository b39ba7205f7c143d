import { AI_ROOM, SUPPORT_ROOM } from '#core/records/chat.ts';
import type { Call } from '../../call.ts';
import { SUPPORT_PROJECT } from '../../demoIds.ts';
import type { Records } from '../../records.ts';
import type { CompanyUserRow } from '../accounts/peopleRecords.ts';
import type { MessageRow } from '../chat/chatRecords.ts';
import type { ClientRow } from '../company/clientRecords.ts';
import { clientRoomOf } from '../company/clientRooms.ts';
import type { ProjectRow } from '../projects/projectRecords.ts';
import type { TaskRow } from './taskRecords.ts';

/** Whether somebody who sees a task may read a room of its chat. */
export function mayRead(member: CompanyUserRow, task: TaskRow, room: number, records: Records): boolean {
  if (room === 0) return true;
  if (room === SUPPORT_ROOM) {
    const team = records.projectUsers.filter((link) => link.project_id === SUPPORT_PROJECT);
    return isTicketOf(member, task) || team.some((link) => link.company_user_id === member.id);
  }
  const isOurs = member.company_id === task.owner_company_id && member.user_role !== 'guest_user';
  return isOurs || room === clientRoomOfTask(task, records);
}

/** The rooms that a task has and somebody may talk in; the first is theirs to begin with. */
export function roomsFor(member: CompanyUserRow, task: TaskRow, records: Records): number[] {
  const payer = records.clients.find(({ id }) => id === projectOf(task, records).client?.billable_client_id);
  return [
    task.owner_company_id,
    clientRoomOfTask(task, records),
    payer?.client_company_id,
    AI_ROOM,
    task.project_id === SUPPORT_PROJECT ? SUPPORT_ROOM : null,
  ].filter((room): room is number => typeof room === 'number' && mayRead(member, task, room, records));
}

/** Where the client of a task talks with the team. */
export const clientRoomOfTask = (task: TaskRow, records: Records) =>
  clientRoomOf(projectOf(task, records).client?.id, records);

/** Whether somebody wrote a task as a ticket to the support team. */
export function isTicketOf(member: CompanyUserRow, task: TaskRow): boolean {
  return task.project_id === SUPPORT_PROJECT && task.owner === member.id;
}

/** The company of the task's client, which talks in a room of its own. */
export function clientCompanyOf(task: TaskRow, records: Records): number | null {
  return projectOf(task, records).client?.client_company_id ?? null;
}

/** Where a task belongs. */
export function projectOf(
  { project_id }: TaskRow,
  { projects, clients }: Records,
): { readonly project: ProjectRow | undefined; readonly client: ClientRow | undefined } {
  const project = projects.find(({ id }) => id === project_id);
  return { project, client: clients.find(({ id }) => id === project?.client_id) };
}

/** What the person who asks may read of a task's chat, oldest first. A reminder of its due date goes once it is settled. */
export function taskMessages(
  task: TaskRow,
  { records, me }: Pick<Call, 'records' | 'me'>,
  messages: readonly MessageRow[] = records.messages,
): MessageRow[] {
  return messages
    .filter(
      (message) =>
        message.chat_id === task.id &&
        message.chat_type === 'task' &&
        !(message.is_due_date && message.deleted_at) &&
        mayRead(me, task, message.room_type, records),
    )
    .sort((a, b) => a.timestamp - b.timestamp);
}
