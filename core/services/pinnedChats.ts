import { AnswerCache } from '../api/AnswerCache.ts';
import { api } from '../api/ApiClient.ts';
import type { RoomId } from '../records/chat.ts';
import { type PinnedChat, pinnedChat } from '../records/chatEntry.ts';
import { list, neededFlag } from '../records/record.ts';
import type { ServiceResult } from '../records/result.ts';

type PinnedChats = { pinned_chats: readonly PinnedChat[] };

const cache = new AnswerCache<PinnedChats>(10_000);

/** Pins a chat, or one room of it, or takes the pin away; answers which of the two. */
export async function toggleChatPin(
  chatType: PinnedChat['chat_type'],
  chatId: PinnedChat['chat_id'],
  roomType: RoomId | null = null,
): Promise<ServiceResult<{ pinned: boolean }>> {
  const answer = await api
    .expecting<{ pinned: boolean }>({ pinned: neededFlag })
    .post('chats/pin', { chat_type: chatType, chat_id: chatId, room_type: roomType });
  cache.drop();
  return answer;
}

/** The person's pinned chats. Asked for by every chat that opens; kept for ten seconds. */
export function getPinnedChats(options: { readonly force?: boolean } = {}): Promise<ServiceResult<PinnedChats>> {
  return cache.get(() => api.expecting({ pinned_chats: list(pinnedChat) }).get('chats/pinned'), options);
}

/** The next `getPinnedChats` asks the server. */
export function invalidatePinnedChatsCache(): void {
  cache.drop();
}
