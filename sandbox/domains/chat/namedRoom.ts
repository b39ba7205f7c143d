import { SUPPORT_ROOM } from '#core/records/chat.ts';
import { type Call, invalid, Refusal } from '../../call.ts';
import type { Records } from '../../records.ts';
import { clientRoomOf } from '../company/clientRooms.ts';

/** The room that a page means; none when it names none. Clients without a company have a name in place of a number. */
export function namedRoom(room: unknown, clientRoom: number | null): number | null {
  if (room === undefined || room === null || room === '') return null;
  const number = room === 'client' ? clientRoom : room === 'ticket' ? SUPPORT_ROOM : Number(room);
  if (!Number.isInteger(number)) throw invalid({ room_type: ['There is no such room.'] });
  return number;
}

/** The room that a message is for: the first of those that somebody may talk in, unless the page names another. */
export function roomToTalkIn(rooms: readonly number[], room: unknown, clientRoom: number | null): number {
  const wanted = namedRoom(room, clientRoom) || rooms[0];
  if (!wanted || !rooms.includes(wanted)) throw new Refusal(403, 'You are not in this room.');
  return wanted;
}

/** "client" is the room of whichever client the chat has: a message may be for the one who had it when it was written. */
export function refuseForOthers({ room_type, client_id }: Call['sent'], client: string | null | undefined): void {
  if (room_type !== 'client' || !client_id || client_id === client) return;
  throw new Refusal(409, 'This chat belongs to another client by now, so your message was not sent.');
}

/** Where the client talks in the chat of a task or a project. */
export function clientRoomIn(chatType: string, chatId: string, records: Records): number | null {
  const projectId = chatType === 'task' ? records.tasks.find(({ id }) => id === chatId)?.project_id : chatId;
  return clientRoomOf(records.projects.find(({ id }) => id === projectId)?.client_id, records);
}
