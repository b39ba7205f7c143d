import { readInstant } from '#core/lib/time.ts';
import type { ChatMessage } from '#core/records/chat.ts';
import { kindOfMessage } from './kindOfMessage.ts';

/** Whether a message shows its sender, or belongs to the one above. */
export function startsGroup(message: ChatMessage, previous: ChatMessage | undefined): boolean {
  // A line or card that tells of a change has a sender as well, but doesn't show one as messages do.
  if (!previous || kindOfMessage(previous) === 'activity') return true;
  if (previous.company_user_id !== message.company_user_id || previous.is_bot !== message.is_bot) return true;
  const minutes = readInstant(message.created_at)?.diff(readInstant(previous.created_at), 'minute') ?? 0;
  return minutes > 5;
}
