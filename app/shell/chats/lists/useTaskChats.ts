import { useCallback, useContext, useLayoutEffect, useMemo, useRef, useState } from 'react';
import type { ChatEntry } from '#core/records/chatEntry.ts';
import type { ChatVisibility } from '#core/records/settings.ts';
import { getOnlyChats } from '#core/services/chats.ts';
import { addMissing } from '#core/store/lists.ts';
import { StoreContext, useSelect } from '#core/store/useAppContext.ts';
import { useLatestAnswer } from '#ui/loading/useLatestAnswer.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import type { ListFilters } from './chatLists.ts';
import { mergeChats } from './mergeChats.ts';
import { NOT_LOADED } from './notLoaded.ts';

const FAILED = "Couldn't load your chats. Check your connection and try reopening the drawer.";
/** How many chats are asked for their unread messages at once. */
const MOST_UNREAD = 100;

/** The next page, or the first one without a word when that fails. */
type Wish = 'more' | 'quietly';

/**
 * The chats of tasks. They stay in the state when the drawer closes, and come page by page. With another `scope` the
 * server lists other chats.
 */
export function useTaskChats({ project, status, unreadOnly, bots }: ListFilters, mode: ChatVisibility, scope: number) {
  const store = useContext(StoreContext)!;
  const all = useSelect('chats', (chats) => chats);
  const isLoadingFirst = useSelect('isChatsInitialLoading', (isLoading) => isLoading);
  const [pages, setPages] = useState({ loaded: 1, last: 1 });
  const [pending, setPending] = useState<'first' | 'more' | undefined>('first');
  const [failure, setFailure] = useState<string>();
  /** Nobody knows whether there are more unread chats than those that are listed. */
  const [unreadFailure, setUnreadFailure] = useState<string>();
  /** What answers have brought in this scope: the server knows which chats the mode leaves. */
  const [listed, setListed] = useState<ReadonlySet<string>>();
  const [heldKey, setHeldKey] = useState<string>();

  const key = `${scope} ${project?.id ?? ''} ${status ?? ''}`;
  const [shownKey, setShownKey] = useState(key);
  if (shownKey !== key) {
    setShownKey(key);
    setPending('first');
  }

  async function request(page: number, unread = false) {
    const before = store.now();
    const size = unread ? MOST_UNREAD : null;
    const answer = await getOnlyChats(page, unread, project?.id, status, null, size, unread && bots ? 'any' : 'human');
    return answer.success ? { ...answer, before } : answer;
  }
  type Answer = Extract<Awaited<ReturnType<typeof request>>, { readonly success: true }>;

  function takeTotal({ total_unread_messages: total, before }: Answer): void {
    const isNewer = store.now().unreadNumMessages !== before.unreadNumMessages;
    if (total !== undefined && !isNewer) store.setItem('unreadNumMessages', total);
  }
  const note = (chats: readonly ChatEntry[], isNew = false) =>
    setListed((known) => new Set([...(isNew ? [] : (known ?? [])), ...chats.map(({ id }) => String(id))]));

  const unread = useLatestAnswer<Answer>(
    unreadOnly ? `${key} ${bots}` : undefined,
    () => request(1, true),
    (answer) => {
      setUnreadFailure(answer.success ? undefined : answer.message || NOT_LOADED);
      if (!answer.success) return console.error('[Chats] Unread messages could not be loaded:', answer);
      const counts = new Map(answer.tasks.map((chat) => [String(chat.id), countsOf(chat)]));
      const known = new Set(answer.before.chats); // what has changed since then is newer
      store.setItemFn('chats', (now) => {
        const counted = now.map((chat) => {
          const news = counts.get(String(chat.id));
          return news && known.has(chat) ? { ...chat, ...news } : chat;
        });
        return addMissing(counted, answer.tasks);
      });
      note(answer.tasks);
      takeTotal(answer);
    },
  );

  const { ask } = useLatestAnswer<Answer, Wish>(
    key,
    (_signal, wish) => request(wish === 'more' ? pages.loaded + 1 : 1),
    (answer, wish) => {
      setPending(undefined);
      if (wish === 'more') {
        if (!answer.success) return; // the same page is asked for again when the end comes into view the next time
        store.addItems('chats', answer.tasks);
        note(answer.tasks);
        return setPages({ loaded: pages.loaded + 1, last: answer.last_page });
      }
      if (!answer.success && wish === 'quietly' && heldKey === key) return;
      store.setItem('isChatsInitialLoading', false);
      setFailure(answer.success ? undefined : answer.message || NOT_LOADED);
      if (!answer.success) return toastFailure(answer, FAILED);
      store.setItemFn('chats', (now) => mergeChats({ now, before: answer.before.chats }, answer.tasks));
      note(answer.tasks, heldKey !== key);
      takeTotal(answer);
      setPages({ loaded: heldKey === key ? pages.loaded : 1, last: answer.last_page });
      setHeldKey(key);
      void unread.ask();
    },
  );

  const latest = useRef({ pages, pending });
  useLayoutEffect(() => void (latest.current = { pages, pending }));
  const load = useCallback(() => {
    setPending('first');
    return ask();
  }, [ask]);
  /** For what a live message alone does not tell. */
  const refresh = useCallback(() => void ask('quietly'), [ask]);
  const loadMore = useCallback(() => {
    const { pages: at, pending: isPending } = latest.current;
    if (isPending || at.loaded >= at.last) return;
    setPending('more');
    void ask('more');
  }, [ask]);

  const chats = useMemo(
    () => (mode === 'all' || !listed ? all : all.filter((chat) => listed.has(String(chat.id)))),
    [all, mode, listed],
  );
  return {
    all,
    chats,
    isListed: ({ id }: ChatEntry) => mode === 'all' || listed?.has(String(id)) === true,
    load,
    refresh,
    loadMore,
    failure: failure ?? (unreadOnly ? unreadFailure : undefined),
    isLoadingFirst,
    isReloading: pending === 'first' && !isLoadingFirst,
    isLoadingMore: pending === 'more',
    hasMore: pages.loaded < pages.last,
  };
}

function countsOf({ num_unread_messages, unread_by_room, has_quiet_unread, quiet_by_room }: ChatEntry) {
  return { num_unread_messages, unread_by_room, has_quiet_unread, quiet_by_room } as Partial<ChatEntry>;
}
