import { useState } from 'react';
import { type Id, sameId } from '#core/lib/sameId.ts';
import type { ChatEntry } from '#core/records/chatEntry.ts';
import type { ServiceResult } from '#core/records/result.ts';
import { getInvoiceChats, getProjectChats } from '#core/services/chats.ts';
import { getDirectChats } from '#core/services/directChats.ts';
import { useRequest } from '#ui/loading/useRequest.ts';
import type { UnreadByRoom } from '../panel/readUpTo.ts';

type Counted = Pick<ChatEntry, 'num_unread_messages' | 'unread_by_room' | 'quiet_by_room'>;
type Answer = ServiceResult<{ readonly chat: Counted | undefined }>;

/** Asks for the unread chats of a kind, among which one that is read is missing. */
const ASK: Readonly<Record<'project' | 'invoice' | 'direct', (id: Id) => Promise<Answer>>> = {
  async project(id) {
    const answer = await getProjectChats(1, true);
    return answer.success ? { success: true, chat: answer.projects.find((one) => sameId(one.id, id)) } : answer;
  },
  async invoice(id) {
    const answer = await getInvoiceChats(1, true);
    return answer.success ? { success: true, chat: answer.invoices.find((one) => sameId(one.invoice_id, id)) } : answer;
  },
  async direct(id) {
    const answer = await getDirectChats(1, true);
    const chat = answer.success && answer.chats.find((one) => sameId(one.id, id));
    if (!answer.success) return answer;
    return { success: true, chat: chat ? { num_unread_messages: chat.unread_count } : undefined };
  },
};

/**
 * What is new in a chat as it opens. `info` is its entry in a list that doesn't count it as read before its room is shown;
 * without it the server is asked.
 */
export function useUnreadByRoom(type: keyof typeof ASK, id: Id, info?: Counted): UnreadByRoom | 'pending' | undefined {
  const [entry] = useState(info);
  const { data, isLoading } = useRequest(entry ? undefined : `${type} ${id}`, () => ASK[type](id));
  const chat = entry ?? (data && (data.chat ?? {}));
  if (!chat) return isLoading ? 'pending' : undefined;
  const { num_unread_messages: all = 0, unread_by_room } = chat;
  if (unread_by_room || all === 0) return chat;
  // Of an invoice with several rooms nobody knows which ones they are in.
  return type === 'direct' ? { unread_by_room: { 0: all } } : undefined;
}
