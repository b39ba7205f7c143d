import { sameId } from '#core/lib/sameId.ts';
import type { RoomId } from '#core/records/chat.ts';
import type { ChatRoom, ShownMessage } from '../chatRoom.ts';
import type { Conversation } from '../conversation/conversation.ts';

/**
 * Adds the rooms in which the person has written something that was not sent, and may not write any more. `written` are
 * those where a text is begun.
 */
export function withClosedRooms(
  rooms: readonly ChatRoom[],
  messages: Conversation['messages'],
  written: readonly RoomId[] = [],
): readonly ChatRoom[] {
  const shown = new Set(rooms.flatMap((room) => room.messages));
  const closed = new Map<RoomId, readonly ShownMessage[]>();
  for (const roomType of written) {
    if (!rooms.some((room) => sameId(room.roomType, roomType))) closed.set(roomType, []);
  }
  for (const [roomType, list] of messages) {
    const left = list.filter((message) => message.delivery === 'not sent' && !shown.has(message));
    if (left.length > 0) closed.set(roomType, left);
  }
  if (closed.size === 0) return rooms;
  return [
    ...rooms,
    ...[...closed].map(([roomType, left]) => ({
      roomType,
      name: 'Not sent',
      users: [],
      messages: left,
      isClosed: true,
    })),
  ];
}
