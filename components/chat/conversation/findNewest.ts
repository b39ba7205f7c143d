/*
 * Pages back from the newest messages until the wanted one turns up or can't come any more, and
 * tells a message that is gone from a failed load.
 */
import type { ChatMessage } from '#core/records/chat.ts';
import { timeOf } from '../message/timeOf.ts';
import type { Answer } from './chatKinds.ts';
import type { ConversationStore } from './conversationStore.ts';

/** A message as the server has it now; none when it is gone. */
export async function findNewest(
  { id, kind, prepare }: Pick<ConversationStore, 'id' | 'kind' | 'prepare'>,
  message: ChatMessage,
): Promise<Answer<{ readonly newest?: ChatMessage }>> {
  let page = await kind.load(id);
  while (page.success) {
    const newest = prepare(page.messages).find((one) => one.id === message.id);
    if (newest) return newest.deleted_at ? { success: true } : { success: true, newest };
    const [oldest] = page.messages;
    // Strictly older: at an equal time the message may still stand on the page before.
    if (!page.older || !oldest || timeOf(oldest) < timeOf(message)) return { success: true };
    page = await page.older(kind.roomOf(message.room_type));
  }
  return page;
}
