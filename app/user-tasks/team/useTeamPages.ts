/*
 * Loads the team's tasks page by page and reports which page arrived last. The names made from the
 * address and mode identify the list; `useTaskPages` calls `send` for a page, which answers from
 * the tasks fetched ahead if it can and from a new search otherwise. The store's `tasksOf` says
 * whose tasks it holds, and `useTeamsTasks` relies on that mark.
 */
import { useContext, useEffect, useState } from 'react';
import { useTaskPages } from '#components/tasks/browse/useTaskPages.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { useIsInBurst } from '#ui/hooks/useIsInBurst.ts';
import { forgetFirstTasks, readFirstTasks, takeFirstTasks } from './firstTasks.ts';
import type { TeamAddress } from './teamAddress.ts';
import type { TeamViewMode } from './teamMode.ts';
import { nameTeamList, searchTeamTasks } from './teamRequest.ts';

const PAUSE_MS = 500;

/** The tasks of the chosen people, page by page. */
export function useTeamPages(address: TeamAddress, mode: TeamViewMode, isTyping: boolean) {
  const store = useContext(StoreContext)!;
  const names = nameTeamList(address, mode);
  const { list, filters, order } = names;
  const [first] = useState(() => readFirstTasks(names));
  const [page, setPage] = useState(1);

  // Until they are there, the tasks of the former people don't pass for those of the chosen ones.
  useEffect(() => {
    // Only another choice of people clears the mark. New filters or another order leave `list` as
    // it is, so the tasks on show stay until the answer comes.
    if (store.now().tasksOf !== list) store.setItem('tasksOf', undefined);
  }, [store, list]);
  useEffect(() => {
    if (first) forgetFirstTasks();
  }, [first]);

  const pages = useTaskPages({
    ...names,
    first,
    isWaiting: useIsInBurst(list + filters + order, PAUSE_MS) || isTyping,
    async send(asked, signal) {
      // Only page 1 can have been fetched ahead. When nothing is there to be taken for these
      // names, the search is sent as for any other page.
      const answer = await ((asked === 1 && takeFirstTasks(names)) || searchTeamTasks(address, mode, asked, signal));
      // A failed or aborted request leaves the number alone, so `page` stays at the last one that
      // arrived.
      if (answer.success && !signal.aborted) setPage(asked);
      return answer;
    },
  });
  return { ...pages, page };
}
