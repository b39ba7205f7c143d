import type { ChatType } from '#core/records/chat.ts';
import { membersPresent } from '../../admit.ts';
import type { Call } from '../../call.ts';
import type { Records } from '../../records.ts';
import type { CompanyUserRow } from '../accounts/peopleRecords.ts';
import { mayReadProject } from '../projects/projectRooms.ts';
import { visibleProjects } from '../projects/projects.ts';
import { mayRead } from '../tasks/taskRooms.ts';
import { visibleTask } from '../tasks/tasks.ts';
import { visibleTimers } from '../time/timers.ts';
import { isOfChat } from './chatPlaces.ts';
import type { Chat, ChatRoom, MessageRow } from './chatRecords.ts';
import { clientRoomIn, namedRoom } from './namedRoom.ts';

type Reader = Pick<Call, 'records' | 'me'>;

/** Whether somebody may read a room of a chat. Every answer and every event goes by this. */
export function readsRoom({ chat_type, chat_id, room_type }: ChatRoom, reader: Reader): boolean {
  return Object.hasOwn(READS, chat_type) && READS[chat_type](chat_id, room_type, reader);
}

/** The same for a room that pages name "<conversation>-<room>". */
export function seesChat(chatType: string, key: string, reader: Reader): boolean {
  const [, chat_id, name] = /^(.+?)-(-?\d+|client|ticket)$/.exec(key) ?? [];
  if (chat_id === undefined) return false;
  const room_type = name === 'client' ? clientRoomIn(chatType, chat_id, reader.records) : namedRoom(name, null);
  return room_type !== null && readsRoom({ chat_type: chatType as ChatType, chat_id, room_type }, reader);
}

/** What somebody may read of a chat, oldest first. */
export function readableMessages(chat: Chat, reader: Reader): MessageRow[] {
  const rooms = new Map<number, boolean>();
  const isReadable = ({ room_type }: MessageRow) => {
    if (!rooms.has(room_type)) rooms.set(room_type, readsRoom({ ...chat, room_type }, reader));
    return rooms.get(room_type)!;
  };
  return reader.records.messages
    .filter(isOfChat(chat))
    .filter(isReadable)
    .sort((a, b) => a.timestamp - b.timestamp);
}

/** Whom a message of a room reaches at once. */
export function readersOfRoom(room: ChatRoom, records: Records): CompanyUserRow[] {
  return membersPresent(records).filter((me) => readsRoom(room, { records, me }));
}

const READS: Readonly<Record<ChatType, (id: string, room: number, reader: Reader) => boolean>> = {
  direct: (id, _room, { records, me }) =>
    records.directChats.some((chat) => String(chat.id) === id && chat.members.includes(me.id)),
  task(id, room, reader) {
    const task = visibleTask(id, reader);
    return task !== undefined && mayRead(reader.me, task, room, reader.records);
  },
  project(id, room, reader) {
    const project = visibleProjects(reader).find((row) => row.id === id);
    return project !== undefined && mayReadProject(reader.me, project, room, reader.records);
  },
  // The client gets the invoice itself; what is said about it stays among the owners, in both rooms.
  invoice: (id, _room, { records, me }) =>
    me.user_role === 'admin' &&
    records.invoices.some((row) => String(row.invoice_id) === id && row.from_company_id === me.company_id),
  timer: (id, _room, reader) =>
    reader.me.user_role !== 'guest_user' &&
    visibleTimers(reader).some(
      (row) => String(row.id) === id && (row.company_user_id === reader.me.id || reader.me.user_role === 'admin'),
    ),
};
