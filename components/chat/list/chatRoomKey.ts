import type { RoomId } from '#core/records/chat.ts';
import type { ChatEntry } from '#core/records/chatEntry.ts';
import { liveChatId, type LiveRoom } from '../typing/liveRoom.ts';
import { chatIdOf } from './chatIdOf.ts';

/** The room of an entry on the realtime server. Whole chats of tasks and projects have the room `usual`. */
export function chatRoomKey(
  entry: Parameters<typeof chatIdOf>[0] & Pick<ChatEntry, '_room_type'>,
  usual?: RoomId,
): LiveRoom {
  const { chat_type = 'task', _room_type } = entry;
  const hasRooms = chat_type === 'task' || chat_type === 'project';
  return {
    chatType: chat_type === 'group' ? 'direct' : chat_type,
    chatId: liveChatId(chatIdOf(entry), hasRooms ? (_room_type ?? usual ?? 0) : 0),
  };
}
