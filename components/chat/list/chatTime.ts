import { momentOf } from '#core/lib/clock.ts';
import type { ChatEntry } from '#core/records/chatEntry.ts';

/** When the last message of a chat came, in milliseconds since 1970; none when nobody knows. */
export function chatTime({ last_message_at, last_task_message_created_at }: ChatEntry): number | undefined {
  const times = [last_message_at, last_task_message_created_at].flatMap((time) => (time && momentOf(time)) || []);
  return times.length > 0 ? Math.max(...times) : undefined; // live messages set one of them, answers the other
}
