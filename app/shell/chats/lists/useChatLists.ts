import { useCallback, useMemo, useState } from 'react';
import { useChatViewer } from '#components/chat/chatViewer.ts';
import { invoiceChatEntry, projectChatEntry, timerChatEntry } from '#components/chat/list/chatEntries.ts';
import { directChatToListItem } from '#components/chat/list/directChatToListItem.ts';
import { pinnedEntries } from '#components/chat/list/pinnedEntries.ts';
import { getInvoiceChats, getProjectChats, getTimerChats } from '#core/services/chats.ts';
import { getDirectChats } from '#core/services/directChats.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { useCatchUp } from '#ui/hooks/useCatchUp.ts';
import type { ChatLists, ListFilters, SectionKey } from './chatLists.ts';
import { useFullList } from './useFullList.ts';
import { useLiveChats } from './useLiveChats.ts';
import { usePins } from './usePins.ts';
import { useReadElsewhere } from './useReadElsewhere.ts';
import { useReadResets } from './useReadResets.ts';
import { useTaskChats } from './useTaskChats.ts';
import { useVisibility } from './useVisibility.ts';

const NONE = { success: true, chats: [] } as const;

/** Loads the lists of the chats drawer and keeps them current while it is open. */
export function useChatLists(filters: ListFilters): ChatLists {
  const { userData } = useAppContext().state;
  const { id: me, company_id: companyId } = userData!.companyUser;
  const { isGuest } = useChatViewer();
  const { status } = filters;
  /** Counts the changes of what the server lists. */
  const [scope, setScope] = useState(0);

  const direct = useFullList(`${scope}`, async (page) => {
    const answer = await getDirectChats(page);
    return answer.success
      ? { success: true, chats: answer.chats.map((chat) => directChatToListItem(chat, me)) }
      : answer;
  });
  const projects = useFullList(`${scope} ${status}`, async (page) => {
    if (status === 'completed') return NONE; // projects are open or closed
    const answer = await getProjectChats(page, false, status);
    return answer.success ? { success: true, chats: answer.projects.map(projectChatEntry) } : answer;
  });
  const invoices = useFullList(`${scope}`, async (page) => {
    if (isGuest) return NONE;
    const answer = await getInvoiceChats(page);
    return answer.success ? { success: true, chats: answer.invoices.map(invoiceChatEntry) } : answer;
  });
  const timers = useFullList(
    `${scope}`,
    async (page) => {
      if (page > 1) return NONE; // they all come at once
      const answer = await getTimerChats();
      return answer.success ? { success: true, chats: answer.timers.map(timerChatEntry) } : answer;
    },
    true,
  );
  const { pins, failure: pinFailure, load: loadPins, retry: retryPins, onPinToggle, isPinned } = usePins();
  const { mode, isSaving, toggle: toggleMode } = useVisibility();
  const tasks = useTaskChats(filters, mode, scope);

  useLiveChats({ tasks, projects, direct });
  useReadResets({ direct, projects, invoices, timers });

  const { load: loadTasks } = tasks;
  const { load: loadDirect } = direct;
  const { load: loadProjects } = projects;
  const { load: loadInvoices } = invoices;
  const { load: loadTimers } = timers;
  const loadAll = () => {
    for (const load of [loadTasks, loadDirect, loadProjects, loadInvoices, loadTimers, loadPins]) void load();
  };
  useCatchUp(loadAll);
  useReadElsewhere([tasks.all, direct.chats, projects.chats, invoices.chats, timers.chats], loadAll);

  const visibility = useMemo(
    () => ({
      mode,
      isSaving,
      async toggle() {
        if (await toggleMode()) setScope((count) => count + 1);
      },
    }),
    [mode, isSaving, toggleMode],
  );

  const { isLoadingFirst } = tasks;
  const failures = useMemo(
    () =>
      mapOf({
        starred: pinFailure,
        tasks: tasks.failure,
        direct: direct.failure,
        groups: direct.failure,
        projects: projects.failure,
        invoices: invoices.failure,
        timers: timers.failure,
      }),
    [pinFailure, tasks.failure, direct.failure, projects.failure, invoices.failure, timers.failure],
  );
  const pending = useMemo(() => {
    const isPending = {
      tasks: isLoadingFirst,
      direct: direct.isPending,
      groups: direct.isPending,
      projects: projects.isPending,
      invoices: invoices.isPending,
      timers: timers.isPending,
    };
    return new Set(mapOf(isPending).keys());
  }, [isLoadingFirst, direct.isPending, projects.isPending, invoices.isPending, timers.isPending]);
  const retry = useCallback(
    (list: SectionKey) => {
      const loads: Readonly<Record<SectionKey, () => unknown>> = {
        starred: retryPins,
        direct: loadDirect,
        groups: loadDirect,
        projects: loadProjects,
        invoices: loadInvoices,
        timers: loadTimers,
        tasks: loadTasks,
      };
      loads[list]();
    },
    [retryPins, loadDirect, loadProjects, loadInvoices, loadTimers, loadTasks],
  );

  const ofTwo = useMemo(() => direct.chats.filter((chat) => chat.chat_type !== 'group'), [direct.chats]);
  const groups = useMemo(() => direct.chats.filter((chat) => chat.chat_type === 'group'), [direct.chats]);
  const pinned = useMemo(() => {
    const lists = [tasks.all, projects.chats, invoices.chats, direct.chats, timers.chats];
    return pinnedEntries(pins, pins.length === 0 ? [] : lists.flat(), companyId);
  }, [pins, tasks.all, projects.chats, invoices.chats, direct.chats, timers.chats, companyId]);

  const { chats: taskChats, isReloading, isLoadingMore, hasMore, loadMore } = tasks;
  return useMemo(
    () => ({
      tasks: taskChats,
      direct: ofTwo,
      groups,
      projects: projects.chats,
      invoices: invoices.chats,
      timers: timers.chats,
      pins: pinned,
      isPinned,
      onPinToggle,
      pending,
      failures,
      retry,
      isLoadingFirst,
      isReloading,
      isLoadingDirect: direct.isLoading,
      isLoadingMore,
      hasMore,
      loadMore: () => void loadMore(),
      loadTaskChats: () => void loadTasks(),
      loadDirectChats: loadDirect,
      visibility,
    }),
    [
      taskChats,
      ofTwo,
      groups,
      projects.chats,
      invoices.chats,
      timers.chats,
      pinned,
      isPinned,
      onPinToggle,
      pending,
      failures,
      retry,
      isLoadingFirst,
      isReloading,
      direct.isLoading,
      isLoadingMore,
      hasMore,
      loadMore,
      loadTasks,
      loadDirect,
      visibility,
    ],
  );
}

/** Those lists for which there is something. */
function mapOf<Value>(
  values: Readonly<Partial<Record<SectionKey, Value>>>,
): ReadonlyMap<SectionKey, NonNullable<Value>> {
  return new Map(Object.entries(values).filter(([, value]) => value) as [SectionKey, NonNullable<Value>][]);
}
