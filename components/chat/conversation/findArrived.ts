import type { ChatMessage } from '#core/records/chat.ts';
import { timeOf } from '../message/timeOf.ts';
import type { HeldMessages } from './heldMessages.ts';
import type { UnsentMessage } from './outbox.ts';

/**
 * Which of these messages the server has after all, though its answer was lost: the unsent one to the stored one. A stored
 * message stands for one sent text only, since people write "ok" twice.
 */
export function findArrived(
  unsent: readonly UnsentMessage[],
  held: HeldMessages,
  hasSameId: boolean,
): ReadonlyMap<UnsentMessage, ChatMessage> {
  const arrived = new Map<UnsentMessage, ChatMessage>();
  const taken = new Set<ChatMessage>();
  // Those that were sent last have the fewest stored messages to choose from. Of the others the first ones come first.
  for (const message of unsent.toSorted((one, other) => other.after - one.after)) {
    const isIt = (stored: ChatMessage) =>
      hasSameId ? stored.id === message.id : !taken.has(stored) && isSame(message, stored);
    const stored = findSince(held.get(message.room) ?? [], hasSameId ? 0 : message.after, isIt);
    if (!stored) continue;
    arrived.set(message, stored);
    taken.add(stored);
  }
  return arrived;
}

function findSince(
  messages: readonly ChatMessage[],
  time: number,
  isIt: (message: ChatMessage) => boolean,
): ChatMessage | undefined {
  for (let at = messages.length - 1; at >= 0 && timeOf(messages[at]!) >= time; at--) {
    if (isIt(messages[at]!)) return messages[at];
  }
  return undefined;
}

function isSame({ sender, text, replyTo, attachments, others }: UnsentMessage, stored: ChatMessage): boolean {
  return (
    stored.company_user_id === sender &&
    !others.includes(stored.id) &&
    stored.message.trim() === text.trim() &&
    // The message that it answers may be gone by now.
    (stored.reply_to_id === null || stored.reply_to_id === replyTo?.id) &&
    stored.attachments.length === attachments.length &&
    attachments.every(({ url }) => stored.attachments.some((file) => file.url === url))
  );
}
