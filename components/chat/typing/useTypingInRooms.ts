/*
 * Asks useTypingByRoom about all rooms of a chat and puts the people found into copies of those
 * rooms.
 */
import { useMemo } from 'react';
import type { Id } from '#core/lib/sameId.ts';
import type { ChatType } from '#core/records/chat.ts';
import type { ChatRoom } from '../chatRoom.ts';
import { liveChatId, liveRoomKey } from './liveRoom.ts';
import { useTypingByRoom } from './useTypingByRoom.ts';

/** The rooms of a chat with those who are typing in them. */
export function useTypingInRooms(chatType: ChatType, id: Id, rooms: readonly ChatRoom[]): readonly ChatRoom[] {
  // Strings compare by value, so `live` stays the same array when `rooms` is a new one with the
  // same ids. The ids must contain no blanks, since the string is split at them.
  const chatIds = rooms.map(({ roomType }) => liveChatId(id, roomType)).join(' ');
  const live = useMemo(
    () => (chatIds ? chatIds.split(' ').map((chatId) => ({ chatType, chatId })) : []),
    [chatType, chatIds],
  );
  const typing = useTypingByRoom(live);
  return useMemo(() => {
    if (typing.size === 0) return rooms;
    return rooms.map((room) => {
      const typingUsers = typing.get(liveRoomKey({ chatType, chatId: liveChatId(id, room.roomType) }));
      // Rooms where nobody types remain the same objects.
      return typingUsers ? { ...room, typingUsers } : room;
    });
  }, [chatType, id, rooms, typing]);
}
