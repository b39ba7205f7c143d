import type { Id } from '#core/lib/sameId.ts';
import type { ChatType, RoomId } from '#core/records/chat.ts';

/** One room of a chat, as the realtime server names it. */
export interface LiveRoom {
  readonly chatType: ChatType;
  /** As `liveChatId` makes it. */
  readonly chatId: string;
}

export const liveChatId = (id: Id, room: RoomId) => `${id}-${room}`;

/** For maps of rooms. */
export const liveRoomKey = ({ chatType, chatId }: LiveRoom) => `${chatType}:${chatId}`;
