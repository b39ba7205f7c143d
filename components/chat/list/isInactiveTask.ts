import type { ChatEntry } from '#core/records/chatEntry.ts';

const INACTIVE: readonly (string | undefined)[] = ['closed', 'completed', 'deleted', 'hold'];

/** Chats of tasks that are over or rest; the lists leave them out unless they are asked for. */
export function isInactiveTask({ chat_type = 'task', status }: ChatEntry): boolean {
  return chat_type === 'task' && INACTIVE.includes(status);
}
