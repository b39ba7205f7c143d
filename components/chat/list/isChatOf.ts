import type { Id } from '#core/lib/sameId.ts';
import type { ChatEntry } from '#core/records/chatEntry.ts';
import { chatIdOf } from './chatIdOf.ts';
import { chatKey } from './chatKey.ts';

/** Whether an entry is the chat of this task, project, invoice or timer, or this direct chat. */
export function isChatOf(chat: ChatEntry, type: string, id: Id | undefined): boolean {
  return id !== undefined && chatKey(chat.chat_type ?? 'task', chatIdOf(chat)) === chatKey(type, id);
}
