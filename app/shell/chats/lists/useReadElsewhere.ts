import { useEffect, useEffectEvent, useRef } from 'react';
import { SUPPORT_ROOM } from '#core/records/chat.ts';
import type { ChatEntry } from '#core/records/chatEntry.ts';
import { useSelect } from '#core/store/useAppContext.ts';

/** Milliseconds in which this window clears what it has read itself. */
const SETTLED_AFTER = 1000;

/** Calls back when the lists tell of more unread messages than there are: somebody has read them in another window. */
export function useReadElsewhere(lists: readonly (readonly ChatEntry[])[], load: () => void): void {
  const total = useSelect('unreadNumMessages', (count) => count);
  const last = useRef(total);
  const isLower = useRef(false);
  const check = useEffectEvent(() => {
    isLower.current = false;
    if (lists.flat().reduce((sum, chat) => sum + countedIn(chat), 0) > total) load();
  });
  useEffect(() => {
    if (total < last.current) isLower.current = true;
    last.current = total;
    if (!isLower.current) return;
    const checking = setTimeout(check, SETTLED_AFTER);
    return () => clearTimeout(checking);
  }, [total]);
}

/** Tickets have a number of their own. */
const countedIn = ({ num_unread_messages: count = 0, unread_by_room }: ChatEntry) =>
  count - (unread_by_room?.[SUPPORT_ROOM] ?? 0);
