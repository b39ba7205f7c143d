import { readInstant } from '#core/lib/time.ts';
import type { ChatMessage } from '#core/records/chat.ts';

type GroupFields = Pick<ChatMessage, 'company_user_id' | 'is_bot' | 'created_at'>;

/** Whether a message shows its sender, or belongs to the one above. */
export function startsGroup(message: GroupFields, previous: GroupFields | undefined): boolean {
  if (!previous) return true;
  if (previous.company_user_id !== message.company_user_id || previous.is_bot !== message.is_bot) return true;
  const minutes = readInstant(message.created_at)?.diff(readInstant(previous.created_at), 'minute') ?? 0;
  return minutes > 5;
}
