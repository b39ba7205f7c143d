import { useContext, useEffect, useState } from 'react';
import { useTaskPages } from '#components/tasks/browse/useTaskPages.ts';
import { searchTasks } from '#core/services/taskLists.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { taskSortRequest } from '#core/tasks/taskSorts.ts';
import { useIsInBurst } from '#ui/hooks/useIsInBurst.ts';
import { TEAM_TABS, type TeamAddress } from './teamAddress.ts';
import { TEAM } from './useTeamsTasks.ts';
import type { TeamViewMode } from './useTeamView.ts';

const PAUSE_MS = 500;

/** A board has no end to scroll to: it shows all, in few requests. */
const PAGE_OF_BOARD = 500;

/** The tasks of the chosen people, page by page. */
export function useTeamPages(address: TeamAddress, mode: TeamViewMode, isTyping: boolean) {
  const store = useContext(StoreContext)!;
  const { tab, search, sort, status, project_ids, user_ids, client_status } = address;
  const [field, direction] = taskSortRequest(sort);
  const list = TEAM + JSON.stringify([tab, user_ids]);
  const filters = JSON.stringify([search, status, project_ids, client_status, mode]);
  const [page, setPage] = useState(1);

  // Until they are there, the tasks of the former people don't pass for those of the chosen ones.
  useEffect(() => store.setItem('tasksOf', undefined), [store, list]);

  const pages = useTaskPages({
    list,
    filters,
    order: sort,
    isWaiting: useIsInBurst(list + filters + sort, PAUSE_MS) || isTyping,
    async send(asked, signal) {
      const answer = await searchTasks(
        search,
        TEAM_TABS[tab],
        field,
        direction,
        [],
        asked,
        user_ids,
        status,
        client_status,
        true,
        project_ids,
        signal,
        'all',
        mode === 'board' ? PAGE_OF_BOARD : null,
      );
      if (answer.success && !signal.aborted) setPage(asked);
      return answer;
    },
  });
  return { ...pages, page };
}
