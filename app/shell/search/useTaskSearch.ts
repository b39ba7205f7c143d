import { useCallback, useEffect, useState } from 'react';
import type { FoundTask } from '#core/records/task.ts';
import { searchAllTasks } from '#core/services/taskLists.ts';
import { addMissing } from '#core/store/lists.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { useDebouncedCallback } from '#ui/hooks/useDebouncedCallback.ts';
import { useLatest } from '#ui/hooks/useLatest.ts';
import { withFound } from './taskPeople.ts';
import type { TaskQuery } from './toTaskQuery.ts';

const PAUSE_MS = 500;
const PAGE_SIZE = 20;

interface Found {
  /** None before the first answer. */
  readonly tasks?: readonly FoundTask[];
  readonly hasMore: boolean;
}

/** What was asked for last. */
interface Asked {
  readonly query: string;
  readonly page: number;
  readonly state: 'waiting' | 'answered' | 'failed';
}

/** Searches when the query has rested for a moment. What was found stands until the next answer. */
export function useTaskSearch(query: TaskQuery) {
  const { getCurrentContext, setItemFn } = useAppContext();
  const begin = useLatest();
  const [{ tasks, hasMore }, setFound] = useState<Found>({ hasMore: false });
  const text = JSON.stringify(query);
  const [asked, setAsked] = useState<Asked>({ query: text, page: 1, state: 'waiting' });
  const { page, state } = asked.query === text ? asked : { page: 1, state: 'waiting' };

  const send = useDebouncedCallback(async (wanted: number, isLatest: () => boolean) => {
    const { userId, acronym, title, sort, priority, clientCompanyId } = query;
    const knownPeople = await getCurrentContext('taskUsers');
    const answer = await searchAllTasks(userId, acronym, title, wanted, sort, priority, clientCompanyId);
    if (!isLatest()) return;
    setAsked({ query: text, page: wanted, state: answer.success ? 'answered' : 'failed' });
    if (!answer.success) return;
    const { data, current_page } = answer.tasks;
    setItemFn('taskUsers', (rows) => withFound(rows, knownPeople, data));
    setFound((found) => ({
      // The order may have moved since the page before: a task on both stands once.
      tasks: wanted === 1 ? data : addMissing(found.tasks ?? [], data),
      hasMore: PAGE_SIZE * current_page < answer.total,
    }));
  }, PAUSE_MS);

  // From here on no answer to an earlier question counts.
  useEffect(() => send(1, begin()), [send, begin, text]);
  const load = useCallback(
    (wanted: number) => {
      setAsked({ query: text, page: wanted, state: 'waiting' });
      send(wanted, begin());
    },
    [send, begin, text],
  );
  const loadMore = useCallback(() => load(page + 1), [load, page]);
  const retry = useCallback(() => load(page), [load, page]);

  return {
    tasks,
    /** What stands there answers an earlier question. */
    isOutdated: page === 1 && state !== 'answered',
    isWaiting: state === 'waiting',
    search: () => load(1),
    /** Only while there is more, and nothing is being loaded. */
    loadMore: state === 'answered' && hasMore ? loadMore : undefined,
    /** Only after a failure. */
    retry: state === 'failed' ? retry : undefined,
  };
}
