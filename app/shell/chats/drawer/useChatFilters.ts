/*
 * Holds the drawer's filters in React state and writes the chosen tab to browser storage. Callers
 * pass `change` only the fields that differ, and use `toggleOlder` for the sections that show
 * older chats.
 */
import { useCallback, useState } from 'react';
import { readStored, writeStored } from '#core/lib/storage.ts';
import type { ChatFilters, ChatTab, SectionKey } from '../lists/chatLists.ts';
import { TABS } from './ChatTabs.tsx';

const STORED_AS = 'chatDrawerTab';

/**
 * Stored text may be anything; `hasOwn` keeps inherited names such as "toString" from passing as a
 * tab.
 */
const isTab = (text: string | null): text is ChatTab => text !== null && Object.hasOwn(TABS, text);

/** What narrows the lists: all afresh at each opening of the drawer, but the tab, which this browser remembers. */
export function useChatFilters(isGuest: boolean) {
  // Runs on the first render only. A guest for whom "invoices" is stored starts with "sections".
  const [filters, setFilters] = useState<ChatFilters>(() => {
    const tab = readStored(STORED_AS);
    return {
      tab: isTab(tab) && !(isGuest && tab === 'invoices') ? tab : 'sections',
      search: '',
      unreadOnly: false,
      bots: false,
      project: undefined,
      status: undefined,
      showsOlder: new Set(),
    };
  });

  const change = useCallback((changed: Partial<ChatFilters>) => {
    if (changed.tab) writeStored(STORED_AS, changed.tab);
    setFilters((before) => ({ ...before, ...changed }));
  }, []);

  /** Direct and group chats share one switch. */
  const toggleOlder = useCallback((key: SectionKey) => {
    const keys: readonly SectionKey[] = key === 'direct' || key === 'groups' ? ['direct', 'groups'] : [key];
    // With direct and groups on, toggling groups removes both, and toggling tasks adds it to the
    // two. The set is built anew, since changing the old one in place would alter the previous
    // state.
    setFilters((before) => {
      const others = [...before.showsOlder].filter((other) => !keys.includes(other));
      return { ...before, showsOlder: new Set(before.showsOlder.has(key) ? others : [...others, ...keys]) };
    });
  }, []);
  return { filters, change, toggleOlder };
}
