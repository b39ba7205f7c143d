import { useCallback, useMemo, useState } from 'react';
import { invoiceChatEntry, projectChatEntry } from '#components/chat/list/chatEntries.ts';
import { isInactiveTask } from '#components/chat/list/isInactiveTask.ts';
import { matchesChatSearch, readChatQuery } from '#components/chat/list/matchesChatSearch.ts';
import { sameId } from '#core/lib/sameId.ts';
import type { ChatEntry, FoundChats } from '#core/records/chatEntry.ts';
import type { ServiceSuccess } from '#core/records/result.ts';
import { searchChats } from '#core/services/chats.ts';
import { addMissing } from '#core/store/lists.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { pause } from '#ui/loading/pause.ts';
import { useLatestAnswer } from '#ui/loading/useLatestAnswer.ts';
import type { ChatFilters, ChatLists, ChatSearch, ChatTab } from './chatLists.ts';
import { NOT_LOADED } from './notLoaded.ts';

/** Hits of each kind that a page brings. */
const PAGE_SIZE = 10;
/** While somebody types on. */
const PAUSE_MS = 300;

type Hits = Pick<FoundChats, 'tasks' | 'projects' | 'invoices'>;
interface Found extends Hits {
  readonly pages: number;
  readonly hasMore: boolean;
}
const NOTHING: Found = { tasks: [], projects: [], invoices: [], pages: 0, hasMore: false };

const GROUPS = [
  ['tasks', 'Tasks'],
  ['projects', 'Projects'],
  ['invoices', 'Invoices'],
] as const satisfies readonly (readonly [keyof Hits & ChatTab, string])[];

/** Asks the server for chats by their names and by what was said there: two letters on, once somebody stops typing. */
export function useChatSearch(
  { search: text, tab }: Pick<ChatFilters, 'search' | 'tab'>,
  lists: Pick<ChatLists, 'projects' | 'invoices'>,
): ChatSearch {
  const key = text.trim().length < 2 ? undefined : text;
  const [found, setFound] = useState(NOTHING);
  const [isPending, setIsPending] = useState(false);
  const [failed, setFailed] = useState<{ readonly text: string; readonly wish: 'more' | undefined }>();
  const [shownKey, setShownKey] = useState(key);
  if (shownKey !== key) {
    setShownKey(key);
    setIsPending(key !== undefined);
    setFailed(undefined);
    if (key === undefined) setFound(NOTHING);
  }

  const { ask } = useLatestAnswer<ServiceSuccess<{ results: FoundChats }>, 'more'>(
    key,
    async (signal, wish) => {
      if (!wish) await pause(PAUSE_MS, signal);
      return searchChats(text, wish ? found.pages + 1 : 1, PAGE_SIZE);
    },
    (answer, wish) => {
      setIsPending(false);
      setFailed(answer.success ? undefined : { text: answer.message || NOT_LOADED, wish });
      if (!answer.success) return console.error('[Chats] The search failed:', answer);
      const { tasks, projects, invoices, ...totals } = answer.results;
      const before = wish ? found : NOTHING;
      const now = {
        tasks: addMissing(before.tasks, tasks),
        projects: addMissing(before.projects, projects),
        invoices: addMissing(before.invoices, invoices),
      };
      const count = now.tasks.length + now.projects.length + now.invoices.length;
      const isEmpty = tasks.length + projects.length + invoices.length === 0;
      const hasMore = !isEmpty && count < totals.tasks_total + totals.projects_total + totals.invoices_total;
      setFound({ ...now, pages: before.pages + 1, hasMore });
    },
  );
  const loadMore = useCallback(() => {
    setIsPending(true);
    void ask('more');
  }, [ask]);

  const entries = useMemo(
    () => ({
      tasks: found.tasks.map((chat): ChatEntry => ({ ...chat, chat_type: 'task' })),
      projects: found.projects.map(projectChatEntry),
      invoices: found.invoices.map(invoiceChatEntry),
    }),
    [found],
  );
  const tasks = useSelect('chats', (chats) => chats);
  const { projects, invoices } = lists;
  const ourProjects = useSelect('projects', (all) => all);
  const groups = useMemo(() => {
    const listed = { tasks, projects, invoices };
    const query = readChatQuery(text, ourProjects);
    // What was found by a message stands in no list above, though it may be loaded.
    const isShown = (chat: ChatEntry) => matchesChatSearch(chat, query) && !isInactiveTask(chat);
    return GROUPS.filter(([kind]) => tab === 'sections' || tab === 'all' || tab === kind)
      .map(([kind, label]) => {
        const found = new Set(entries[kind].map(({ id }) => String(id)));
        const known = listed[kind].filter((chat) => found.has(String(chat.id)) && isShown(chat));
        return { label, entries: entries[kind].filter(({ id }) => !known.some((chat) => sameId(chat.id, id))) };
      })
      .filter((group) => group.entries.length > 0);
  }, [entries, tasks, projects, invoices, ourProjects, text, tab]);

  const failure = useMemo(() => failed && { text: failed.text, retry: () => ask(failed.wish) }, [failed, ask]);
  return useMemo(
    () => ({ groups, isSearching: isPending, hasMore: found.hasMore, loadMore, failure }),
    [groups, isPending, found.hasMore, loadMore, failure],
  );
}
