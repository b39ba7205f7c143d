/*
 * Turns the team page's address and view mode into two things: the names that tell one loaded list
 * from another, and the search that fetches a page of it. Both pick the same fields out of the
 * address. A field that narrows the search has to be in the names as well, or tasks found for one
 * choice would pass for those of another.
 */
import { searchTasks } from '#core/services/taskLists.ts';
import { taskSortRequest } from '#core/tasks/taskSorts.ts';
import { TEAM_TABS, type TeamAddress } from './teamAddress.ts';
import type { TeamViewMode } from './teamMode.ts';
import { TEAM } from './useTeamsTasks.ts';

/** A board has no end to scroll to: it shows all, in few requests. */
const PAGE_OF_BOARD = 500;

/** What `useTaskPages` tells lists apart by. */
export const nameTeamList = (address: TeamAddress, mode: TeamViewMode) => {
  // The mode counts as a filter because a board asks with another page size, so the pages of the
  // two modes can't be mixed.
  const { tab, search, sort, status, project_ids, user_ids, client_status } = address;
  return {
    list: TEAM + JSON.stringify([tab, user_ids]),
    filters: JSON.stringify([search, status, project_ids, client_status, mode]),
    order: sort,
  };
};

export function searchTeamTasks(address: TeamAddress, mode: TeamViewMode, page: number, signal?: AbortSignal) {
  const { tab, search, sort, status, project_ids, user_ids, client_status } = address;
  const [field, direction] = taskSortRequest(sort);
  const pageSize = mode === 'board' ? PAGE_OF_BOARD : null;
  return searchTasks(
    search,
    TEAM_TABS[tab],
    field,
    direction,
    [],
    page,
    user_ids,
    status,
    client_status,
    true,
    project_ids,
    signal,
    'all',
    pageSize,
  );
}
