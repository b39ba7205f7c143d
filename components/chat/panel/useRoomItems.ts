import { useMemo, useState } from 'react';
import { useToday } from '#ui/hooks/useToday.ts';
import type { ChatTask } from '../chatContext.ts';
import type { ChatRoom } from '../chatRoom.ts';
import type { ReadReceipts } from '../receipts/useReadReceipts.ts';
import { type ChatItem, chatItems } from './chatItems.ts';
import { readersByMessage } from './readersByMessage.ts';
import { firstNewMessage, withoutNotices } from './roomMessages.ts';

const NONE: readonly never[] = [];

interface AroundRoom {
  readonly taskData: ChatTask | undefined;
  readonly receipts: ReadReceipts['receipts'];
  /** The time of the last message that is not new to the viewer, in milliseconds. */
  readonly readUpTo: number;
  readonly viewerId: number;
}

/** The messages of a room and what its list shows; items that nothing has changed stay the same records. */
export function useRoomItems(room: ChatRoom | undefined, { taskData, receipts, readUpTo, viewerId }: AroundRoom) {
  const today = useToday();
  const held = room?.messages ?? NONE;
  const dueDate = taskData?.due_date;
  const { messages, notice } = useMemo(() => withoutNotices(held, dueDate, today), [held, dueDate, today]);
  const seenBy = useMemo(() => readersByMessage(receipts ?? NONE, viewerId), [receipts, viewerId]);
  const [list] = useState(createList);
  const items = useMemo(() => {
    const firstNew = firstNewMessage(messages, readUpTo, viewerId);
    return list({ messages, notice, firstNew, seenBy, today });
  }, [messages, notice, readUpTo, viewerId, seenBy, today, list]);
  return { messages, items };
}

function createList() {
  let last: readonly ChatItem[] = NONE;
  return (listed: Parameters<typeof chatItems>[0]) => (last = chatItems(listed, last));
}
