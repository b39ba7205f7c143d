import { momentOf } from '#core/lib/clock.ts';
import type { ChatEntry } from '#core/records/chatEntry.ts';

/** Lists are sorted and grouped by it again and again. */
const known = new WeakMap<ChatEntry, { readonly time: number | undefined }>();

/** When the last message of a chat came, in milliseconds since 1970; none when nobody knows. */
export function chatTime(chat: ChatEntry): number | undefined {
  const found = known.get(chat) ?? { time: readTime(chat) };
  known.set(chat, found);
  return found.time;
}

/** Live messages set one of the two, answers the other. */
function readTime({ last_message_at, last_task_message_created_at }: ChatEntry): number | undefined {
  const times = [last_message_at, last_task_message_created_at].flatMap((time) => (time && momentOf(time)) || []);
  return times.length > 0 ? Math.max(...times) : undefined;
}
