import { useMemo, useState } from 'react';
import { useChatViewer } from '#components/chat/chatViewer.ts';
import { chatRoomKey } from '#components/chat/list/chatRoomKey.ts';
import { chatTime } from '#components/chat/list/chatTime.ts';
import { readChatQuery } from '#components/chat/list/matchesChatSearch.ts';
import { splitByRoom } from '#components/chat/list/splitByRoom.ts';
import { usualRoom } from '#components/chat/list/usualRoom.ts';
import { type LiveRoom, liveRoomKey } from '#components/chat/typing/liveRoom.ts';
import type { ChatEntry } from '#core/records/chatEntry.ts';
import { memoizeByList } from '#core/store/memoizeByList.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { useToday } from '#ui/hooks/useToday.ts';
import type { ChatFilters, ChatLists, ChatSearch, ShownChats } from './chatLists.ts';
import { chatSections } from './chatSections.ts';

const byTime = memoizeByList((chats: readonly ChatEntry[]) =>
  chats.toSorted((a, b) => (chatTime(b) ?? 0) - (chatTime(a) ?? 0)),
);

/** The lists as the drawer shows them. A filter or a typed letter sorts and splits nothing again. */
export function useChatSections(
  lists: ChatLists,
  filters: ChatFilters,
  search: ChatSearch,
  /** By `chatKey`. */
  openedToday: ReadonlySet<string>,
): ShownChats {
  const { projects: known, currentView: view, selectedDirectChatId: directChatId } = useAppContext().state;
  const viewer = useChatViewer();
  const { isGuest } = viewer;
  const today = useToday();

  const tasks = useMemo(() => splitByRoom(lists.tasks, 'last_task_message_created_at', viewer), [lists.tasks, viewer]);
  const projects = useMemo(() => splitByRoom(lists.projects, 'last_message_at', viewer), [lists.projects, viewer]);
  const { pins, direct, groups, invoices, timers } = lists;
  const rows = useMemo(
    () => ({
      starred: pins,
      direct: byTime(direct),
      groups: byTime(groups),
      projects,
      invoices: byTime(invoices),
      timers: byTime(timers),
      tasks,
    }),
    [pins, direct, groups, projects, invoices, timers, tasks],
  );
  const query = useMemo(() => readChatQuery(filters.search, known), [filters.search, known]);

  const { failures, retry, isPinned, pending } = lists;
  const hasHits = search.isSearching || search.groups.length > 0 || search.failure !== undefined;
  const shown = useMemo(
    () => {
      const situation = {
        failures,
        retry,
        isPinned,
        pending,
        query,
        view,
        directChatId,
        openedToday,
        isGuest,
        hasHits,
      };
      return chatSections(rows, filters, situation);
    },
    // oxlint-disable-next-line react/exhaustive-deps -- the groups of days change at midnight
    [
      rows,
      filters,
      failures,
      retry,
      isPinned,
      pending,
      query,
      view,
      directChatId,
      openedToday,
      isGuest,
      hasHits,
      today,
    ],
  );

  const listed = useMemo(
    () => [...Object.values(rows).flat(), ...search.groups.flatMap(({ entries }) => entries)],
    [rows, search.groups],
  );
  const rooms = useSameRooms(
    useMemo(() => listed.map((chat) => chatRoomKey(chat, usualRoom(chat, viewer))), [listed, viewer]),
  );
  return useMemo(() => ({ ...shown, rooms }), [shown, rooms]);
}

/** Keeps the first of several lists that name the same rooms. */
function useSameRooms(rooms: readonly LiveRoom[]): readonly LiveRoom[] {
  const keys = useMemo(() => [...new Set(rooms.map(liveRoomKey))].toSorted().join(), [rooms]);
  const [kept, setKept] = useState({ keys, rooms });
  if (kept.keys !== keys) setKept({ keys, rooms });
  return kept.rooms;
}
