import type { Id } from '#core/lib/sameId.ts';
import type { ChatEntry } from '#core/records/chatEntry.ts';

type Identity = Pick<ChatEntry, 'id' | 'chat_type' | 'task_id' | 'project_id' | 'invoice_id' | 'timer_id'>;

/** What a chat belongs to: the id that opens and pins it, and names its rooms. */
export function chatIdOf({ id, chat_type = 'task', ...of }: Identity): Id {
  switch (chat_type) {
    case 'direct':
    case 'group':
      return id;
    case 'task':
    case 'project':
    case 'invoice':
    case 'timer':
      return of[`${chat_type}_id`] ?? id;
  }
}
