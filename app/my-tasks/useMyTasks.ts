import { useContext, useEffect, useState } from 'react';
import { useNewOwnTasks } from '#components/planning/useNewOwnTasks.ts';
import { type TaskPages, useTaskPages } from '#components/tasks/browse/useTaskPages.ts';
import type { Project } from '#core/records/project.ts';
import type { Task } from '#core/records/task.ts';
import { searchTasks, type TaskPage } from '#core/services/taskLists.ts';
import type { AppStore } from '#core/store/createAppStore.ts';
import { findById } from '#core/store/findById.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { taskSortRequest } from '#core/tasks/taskSorts.ts';
import { useIsSettling } from '#ui/hooks/useIsSettling.ts';
import type { MyTasksAddress } from './myTasksAddress.ts';

/** What every view of the page gets. */
export interface MyTasksViewProps {
  /** The person's open tasks, as far as they are loaded. Lay `useEditedTasks` over them before sorting them into groups. */
  readonly pages: TaskPages;
  /** Those that the page is narrowed to; empty for all. */
  readonly projectIds: readonly Project['id'][];
}

/** More than most people have: where all tasks are needed, one request brings them. */
const MANY = 5000;
const PAUSE_MS = 500;
const WHOLE: Pick<MyTasksAddress, 'search' | 'status' | 'project_ids'> = { search: '', status: '', project_ids: [] };

/** The person's tasks as the view in the address needs them: a page at a time for the list of all, else whole. */
export function useMyTasks(address: MyTasksAddress, isTyping: boolean): TaskPages {
  const store = useContext(StoreContext)!;
  const { view, sort, client_status } = address;
  const isList = view === 'all';
  // Nobody sees search and status elsewhere, and there all tasks are loaded: a view leaves out other projects by itself.
  const { search, status, project_ids } = isList ? address : WHOLE;
  const [field, direction] = taskSortRequest(sort);
  /** People choose several of them, one after the other. The search waits by itself. */
  const isChoosing = useIsSettling(
    JSON.stringify([sort, address.status, client_status, address.project_ids]),
    PAUSE_MS,
  );

  const loaded = useTaskPages({
    list: 'my tasks',
    filters: JSON.stringify([search, status, client_status, project_ids, isList]),
    order: JSON.stringify([sort, view === 'today']),
    isWaiting: isList && (isChoosing || isTyping),
    isLive: !isList,
    async send(page, signal) {
      const answer = await searchTasks(
        search,
        'my_tasks',
        view === 'today' ? 'worklist' : field,
        direction,
        [],
        page,
        [],
        status,
        client_status,
        true,
        project_ids,
        signal,
        'mine',
        isList ? null : MANY,
      );
      if (answer.success && !signal.aborted) takeMarks(store, answer, page);
      return answer;
    },
  });

  const isKnown = (id: Task['id']) => {
    const { tasks, waitingTasks } = store.now();
    return (findById(tasks, id) ?? findById(waitingTasks, id)) !== undefined;
  };
  useNewOwnTasks('tasks', loaded.data && !isList ? isKnown : undefined);

  const pages = { ...loaded, failure: loaded.failure && "Couldn't load your tasks." };
  const { more, data, isRefreshing, isComplete } = pages;
  useEffect(() => {
    if (!isList && more?.isReady) void more.load();
  }, [isList, more]);

  /** Whether the list that is in view while another one loads lacks tasks, so that it can't stand in for all of them. */
  const isPart = Boolean(search || status) || project_ids.length > 0 || !isComplete;
  const [wasPart, setWasPart] = useState(isPart);
  if (data && !isRefreshing && wasPart !== isPart) setWasPart(isPart);
  return !isList && isRefreshing && wasPart ? { ...pages, data: undefined, isLoading: true } : pages;
}

/** Which tasks are on the job board, and how often each was planned in vain. */
function takeMarks(store: AppStore, answer: TaskPage, page: number): void {
  store.batch(() => {
    store.setItem('jobBoardListedTaskIds', answer.job_board_listed_task_ids);
    store.setItemFn('slipCounts', (counts) => ({ ...(page > 1 && counts), ...answer.slip_counts }));
  });
}
