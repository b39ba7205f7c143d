import { useCallback, useLayoutEffect, useMemo, useRef, useState } from 'react';
import type { ChatEntry } from '#core/records/chatEntry.ts';
import type { ServiceFailure } from '#core/records/result.ts';
import { pause } from '#ui/loading/pause.ts';
import { useLatestAnswer } from '#ui/loading/useLatestAnswer.ts';
import { mergeChats } from './mergeChats.ts';
import { NOT_LOADED } from './notLoaded.ts';

type Chats = readonly ChatEntry[];
type Page = { readonly success: true; readonly chats: Chats } | ServiceFailure;

/** Before a page that failed is asked for again. */
const SECOND_TRY_MS = 1000;

/**
 * A list of chats that is loaded whole: page follows page until one brings nothing new. Another `key` is another list,
 * whose chats take the place of those before once all are there.
 */
export function useFullList(
  key: string,
  loadPage: (page: number) => Promise<Page>,
  /** Chats of this kind come and go. Otherwise a list that was filled and is empty now counts as a slip of the server. */
  canEmpty = false,
) {
  const [chats, setChats] = useState<Chats>([]);
  const [isLoading, setIsLoading] = useState(true);
  const [isPending, setIsPending] = useState(true);
  const [failure, setFailure] = useState<string>();
  const [heldKey, setHeldKey] = useState<string>();
  const latest = useRef(chats);
  useLayoutEffect(() => void (latest.current = chats));

  async function loadAll(signal: AbortSignal) {
    const start = latest.current;
    const found = new Set<string>();
    for (let page = 1; ; page++) {
      const before = latest.current;
      let answer = await loadPage(page);
      if (!answer.success && !answer.signedOut) {
        await pause(SECOND_TRY_MS, signal);
        answer = await loadPage(page);
      }
      if (!answer.success || signal.aborted) return answer as ServiceFailure;
      const known = found.size;
      for (const { id } of answer.chats) found.add(String(id));
      if (found.size === known) return { success: true, start, found } as const;
      const loaded = answer.chats;
      setChats((now) => mergeChats({ now, before }, loaded));
    }
  }
  const { ask } = useLatestAnswer<Extract<Awaited<ReturnType<typeof loadAll>>, { readonly success: true }>>(
    key,
    loadAll,
    (answer) => {
      setIsLoading(false);
      setIsPending(false);
      setFailure(answer.success ? undefined : answer.message || NOT_LOADED);
      if (!answer.success) return console.error('[Chats] A list could not be loaded:', answer);
      const { start, found } = answer;
      setHeldKey(key);
      if (heldKey === key && found.size === 0 && !canEmpty) return;
      // What has come or changed meanwhile is newer than the answers.
      const isLeft = (chat: ChatEntry) => found.has(String(chat.id)) || !start.includes(chat);
      setChats((now) => (now.every(isLeft) ? now : now.filter(isLeft)));
    },
  );
  const load = useCallback(() => {
    setIsLoading(true);
    return ask();
  }, [ask]);
  return useMemo(
    () => ({ chats, setChats, isLoading, isPending, failure, load }),
    [chats, isLoading, isPending, failure, load],
  );
}
