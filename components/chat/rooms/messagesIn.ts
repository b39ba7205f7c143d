import type { RoomId } from '#core/records/chat.ts';
import type { ShownMessage } from '../chatRoom.ts';
import type { Conversation } from '../conversation/conversation.ts';
import { inOrder } from '../conversation/heldMessages.ts';

/** The messages of rooms that are shown as one, oldest first. */
export function messagesIn(messages: Conversation['messages'], ...rooms: readonly RoomId[]): readonly ShownMessage[] {
  const lists = [...new Set(rooms.map(String))].map((room) => messages.get(room) ?? []);
  const [only, ...others] = lists.filter((list) => list.length > 0);
  return others.length > 0 ? inOrder([only!, ...others].flat()) : (only ?? []);
}
