/*
 * Turns the loaded lists into titled sections, one for each key of `TITLES` that has something to
 * show.
 */
import type { ChatLists, ChatSection, ShownChats } from '../chatLists.ts';

/**
 * The order of these keys is the order of the sections.
 */
const TITLES = {
  starred: 'Starred',
  direct: 'Direct Messages',
  groups: 'Group Chats',
  projects: 'Project Chats',
  invoices: 'Invoice Chats',
  timers: 'Timer Chats',
  tasks: 'Task Chats',
} as const;

export function plainSections(lists: ChatLists): ShownChats {
  const section = (key: keyof typeof TITLES): ChatSection => {
    // Pinned chats are held in `pins`; the other lists go by their section's key.
    const entries = key === 'starred' ? lists.pins : lists[key];
    const text = lists.failures.get(key);
    const failure = text ? { text, retry: () => lists.retry(key) } : undefined;
    return {
      key,
      title: TITLES[key],
      count: entries.length,
      groups: [{ entries }],
      hasOlder: false,
      showsOlder: false,
      failure,
    };
  };
  // An empty section stays if it failed to load, or its message and retry would be lost.
  return {
    sections: (Object.keys(TITLES) as (keyof typeof TITLES)[])
      .map(section)
      .filter(({ count, failure }) => count > 0 || failure),
  };
}
