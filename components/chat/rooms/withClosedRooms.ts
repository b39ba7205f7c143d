import type { ChatRoom } from '../chatRoom.ts';
import type { Conversation } from '../conversation/conversation.ts';

/** Adds the rooms in which the person has written something that was not sent, and may not write any more. */
export function withClosedRooms(rooms: readonly ChatRoom[], messages: Conversation['messages']): readonly ChatRoom[] {
  const shown = new Set(rooms.flatMap((room) => room.messages));
  const closed = [...messages].flatMap(([roomType, list]): ChatRoom | [] => {
    const left = list.filter((message) => message.delivery === 'not sent' && !shown.has(message));
    return left.length > 0 ? { roomType, name: 'Not sent', users: [], messages: left } : [];
  });
  return closed.length > 0 ? [...rooms, ...closed] : rooms;
}
