import { useEffect } from 'react';
import { useDebouncedCallback } from '#ui/hooks/useDebouncedCallback.ts';
import type { ChatLists, ShownChats } from '../lists/chatLists.ts';

/** Pixels from the end of the list at which the next page is asked for. */
const NEAR = 200;

/**
 * Loads further chats of tasks when somebody has scrolled to the end of the box, and at once where they are too few to
 * scroll. Gives what is to be called on scrolling.
 */
export function usePaging(box: HTMLElement | null, { tasks, hasMore, loadMore }: ChatLists, { sections }: ShownChats) {
  const check = useDebouncedCallback(() => {
    if (box && hasMore && box.scrollHeight - box.scrollTop <= box.clientHeight + NEAR) loadMore();
  });
  const endsWithTasks = sections.at(-1)?.key === 'tasks';
  useEffect(() => {
    if (endsWithTasks) check();
  }, [check, endsWithTasks, tasks.length, hasMore]);
  return check;
}
