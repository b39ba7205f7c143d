/*
 * Turns the address and the scope of the board into a paged list of offers. The same values are
 * used twice: once in the request to the server, and once in a local test that drops a task as
 * soon as it no longer fits.
 */
import { useCallback } from 'react';
import { useTaskPages } from '#components/tasks/browse/useTaskPages.ts';
import { searchTasks } from '#core/services/taskLists.ts';
import type { ListedTask } from '#core/store/state.ts';
import { taskSortRequest } from '#core/tasks/taskSorts.ts';
import { type AddressValues, listKey, textKey } from '#ui/browse/addressKeys.ts';
import { useIsSettling } from '#ui/hooks/useIsSettling.ts';
import type { Scope } from './useScope.ts';

export const JOB_BOARD_KEYS = { sort: textKey('sort-priority'), search: textKey(), project_ids: listKey };

const PAUSE_MS = 500;

/** The tasks on offer, page by page. A task that is taken off the board leaves at once. */
export function useOffers(address: AddressValues<typeof JOB_BOARD_KEYS>, scope: Scope | undefined, isTyping: boolean) {
  const { search, sort, project_ids } = address;
  // A string compares by value, where a new array would differ on each render. Project 7 in the
  // own scope with the search "paint" gives `["paint",["7"],"mine"]`. Whatever else narrows the
  // request must be added here too, or a change of it would go unnoticed.
  const filters = JSON.stringify([search, project_ids, scope]);
  const [field, direction] = taskSortRequest(sort);
  return useTaskPages({
    list: scope && 'job board',
    filters,
    order: sort,
    isWaiting: useIsSettling(filters + sort, PAUSE_MS) || isTyping,
    // The arguments go by position, so an inserted or swapped one may still compile and ask for
    // something else.
    send: (page, signal) =>
      searchTasks(
        search,
        'job_board',
        field,
        direction,
        [],
        page,
        [],
        '',
        'active',
        true,
        project_ids,
        signal,
        'mine',
        null,
        scope,
      ),
    isListed: useCallback(
      ({ status, parent_task_id, project_id }: ListedTask) =>
        status === 'available' &&
        !parent_task_id &&
        (project_ids.length === 0 || project_ids.includes(project_id ?? '')),
      [project_ids],
    ),
  });
}
