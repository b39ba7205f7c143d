import type { Id } from '#core/lib/sameId.ts';
import type { ChatEntry } from '#core/records/chatEntry.ts';

type Identity = Pick<ChatEntry, 'id' | 'chat_type' | 'task_id' | 'project_id' | 'invoice_id' | 'timer_id'>;

/** What a chat belongs to: the id that opens and pins it, and names its rooms. */
export function chatIdOf(chat: Identity): Id {
  const { id, chat_type = 'task' } = chat;
  return chat_type === 'direct' || chat_type === 'group' ? id : (chat[`${chat_type}_id`] ?? id);
}
