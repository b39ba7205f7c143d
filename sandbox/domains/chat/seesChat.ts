/*
 * Decides whether a person may see one room of a chat, given the chat's type and a key that joins
 * conversation and room. The key is taken apart first, then the rule for that type looks the
 * conversation up among what the person can reach. A malformed key, an unknown type or a missing
 * conversation gives false, not an error.
 */
import type { ChatType } from '#core/records/chat.ts';
import type { Call } from '../../call.ts';
import { visibleProjects } from '../projects/projects.ts';
import { mayRead } from '../tasks/taskRooms.ts';
import { visibleTasks } from '../tasks/tasks.ts';
import { visibleTimers } from '../time/timers.ts';

type Reader = Pick<Call, 'records' | 'me'>;

/** Whether somebody may see a room of a chat, which pages name "<conversation>-<room>". */
export function seesChat(chatType: string, key: string, reader: Reader): boolean {
  // The lazy first group leaves a minus sign to the room: "7--1" gives conversation "7" and room
  // -1.
  const [, id, room] = /^(.+?)-(-?\d+)$/.exec(key) ?? [];
  // Object.hasOwn keeps inherited names such as "toString" from being taken for a chat type.
  return id !== undefined && Object.hasOwn(SEES, chatType) && SEES[chatType as ChatType](id, Number(room), reader);
}

const SEES: Readonly<Record<ChatType, (id: string, room: number, reader: Reader) => boolean>> = {
  direct: (id, _room, { records, me }) =>
    records.directChats.some((chat) => String(chat.id) === id && chat.members.includes(me.id)),
  task(id, room, reader) {
    const task = visibleTasks(reader).find((row) => row.id === id);
    return task !== undefined && mayRead(reader.me, task, room, reader.records);
  },
  project(id, room, reader) {
    const project = visibleProjects(reader).find((row) => row.id === id);
    const client = reader.records.clients.find((row) => row.id === project?.client_id);
    // Guests see just the room of their project's client company. If the project has no such
    // client, the comparison is with undefined and they see none.
    return project !== undefined && (reader.me.user_role !== 'guest_user' || room === client?.client_company_id);
  },
  invoice: (id, _room, { records, me }) =>
    me.user_role === 'admin' &&
    records.invoices.some((row) => String(row.invoice_id) === id && row.from_company_id === me.company_id),
  timer: (id, _room, reader) =>
    reader.me.user_role !== 'guest_user' &&
    visibleTimers(reader).some(
      (row) => String(row.id) === id && (row.company_user_id === reader.me.id || reader.me.user_role === 'admin'),
    ),
};
