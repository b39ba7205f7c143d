import { type Id, sameId } from '#core/lib/sameId.ts';
import type { ReadReceipt } from '#core/records/chat.ts';

/** The other readers of a chat, by the last message that they have seen. */
export function readersByMessage(
  receipts: readonly ReadReceipt[],
  viewerId: Id | undefined,
): ReadonlyMap<string, readonly ReadReceipt[]> {
  const readers = new Map<string, ReadReceipt[]>();
  for (const receipt of receipts) {
    if (sameId(receipt.company_user_id, viewerId)) continue;
    const message = String(receipt.last_seen_message_id);
    readers.set(message, [...(readers.get(message) ?? []), receipt]);
  }
  return readers;
}
