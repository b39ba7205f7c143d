import { api } from '../api/ApiClient.ts';
import { apiPath } from '../lib/apiPath.ts';
import type { Id } from '../lib/sameId.ts';
import { type ChatMessage, type ChatType, type ReadReceipt, readReceipt } from '../records/chat.ts';
import type { CompanyUser } from '../records/person.ts';
import { list } from '../records/record.ts';

/** How far everybody has read a chat, also those who are assigned to what it is about. */
export function getReadReceipts(
  chatType: ChatType,
  chatId: Id,
  assignedUserIds: readonly CompanyUser['id'][] = [],
  signal?: AbortSignal,
) {
  return api
    .expecting<{ receipts: readonly ReadReceipt[] }>({ receipts: list(readReceipt) })
    .get(
      apiPath`chats/${chatType}/${chatId}/receipts`,
      { assigned_user_ids: assignedUserIds.map(String).toSorted().join(',') },
      signal,
    );
}

/** The person has read a chat as far as this message. */
export function markMessageSeen(chatType: ChatType, chatId: Id, messageId: ChatMessage['id']) {
  return api.post(apiPath`chats/${chatType}/${chatId}/seen`, { message_id: messageId });
}
