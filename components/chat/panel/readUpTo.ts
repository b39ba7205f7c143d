import { isFromProgram } from '#core/lib/isFromProgram.ts';
import { sameId } from '#core/lib/sameId.ts';
import type { ChatMessage, RoomId } from '#core/records/chat.ts';
import type { ChatEntry } from '#core/records/chatEntry.ts';
import type { ChatRoom, ShownMessage } from '../chatRoom.ts';
import { timeOf } from '../message/timeOf.ts';

/** How many messages are new to the person in each room of a chat, as the server names the rooms. */
export type UnreadByRoom = Pick<ChatEntry, 'unread_by_room' | 'quiet_by_room'>;

/** What was known as a chat was opened. */
export interface OpenedChat {
  /** When its newest message was written, in milliseconds. */
  readonly newest: number;
  /** None where nobody has counted. */
  readonly unread: UnreadByRoom | undefined;
  /** The last message that the person had seen, in whichever room. */
  readonly lastSeenId: ChatMessage['id'] | undefined;
  readonly viewerId: number;
  readonly roomOf: (roomType: RoomId) => string;
}

interface Place {
  /** Milliseconds. */
  readonly time: number;
  /** It lies before the messages that are loaded. */
  readonly isBefore: boolean;
}

/**
 * Up to when the person had read a room as they opened its chat. Without counts a receipt tells: but only of its own room,
 * and one that no room has only where there is a single one.
 */
export function readUpTo(
  { roomType, messages }: Pick<ChatRoom, 'roomType' | 'messages'>,
  opened: OpenedChat,
  isOnlyRoom: boolean,
): Place {
  if (opened.unread) return beforeUnread(roomType, messages, opened, opened.unread);
  const seen = messages.findLast(({ id }) => sameId(id, opened.lastSeenId));
  if (seen) return { time: timeOf(seen), isBefore: false };
  return isOnlyRoom
    ? { time: -Infinity, isBefore: opened.lastSeenId !== undefined }
    : { time: opened.newest, isBefore: false };
}

function beforeUnread(
  roomType: RoomId,
  messages: readonly ShownMessage[],
  { newest, viewerId, roomOf }: OpenedChat,
  { unread_by_room = {}, quiet_by_room = {} }: UnreadByRoom,
): Place {
  const left = new Map<string, number>();
  for (const [room, count] of [...Object.entries(unread_by_room), ...Object.entries(quiet_by_room)]) {
    left.set(roomOf(room), (left.get(roomOf(room)) ?? 0) + count);
  }
  let time = newest;
  for (const message of messages.toReversed()) {
    const room = roomOf(message.room_type);
    const count = left.get(room) ?? 0;
    if (count === 0 || timeOf(message) > newest || !isCounted(message, viewerId)) continue;
    left.set(room, count - 1);
    time = timeOf(message) - 1;
  }
  return { time, isBefore: (left.get(roomOf(roomType)) ?? 0) > 0 };
}

const isCounted = (message: ShownMessage, viewerId: number) =>
  !message.deleted_at && !isFromProgram(message) && !sameId(message.company_user_id, viewerId);
