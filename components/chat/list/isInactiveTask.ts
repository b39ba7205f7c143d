import type { ChatEntry } from '#core/records/chatEntry.ts';

/** Without a company's own finished statuses: no filter of the chats would bring those back. */
const OVER: readonly (string | undefined)[] = ['closed', 'completed', 'hold'];

/**
 * Chats of tasks that are over or rest; the lists leave them out unless they are asked for. One with unread messages
 * counts as active, since the number on "Chats" counts them.
 */
export function isInactiveTask({ chat_type = 'task', status, num_unread_messages = 0 }: ChatEntry): boolean {
  return chat_type === 'task' && (status === 'deleted' || (OVER.includes(status) && num_unread_messages === 0));
}
