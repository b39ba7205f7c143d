import { useCallback, useContext, useMemo, useRef, useState } from 'react';
import type { ServiceResult } from '#core/records/result.ts';
import type { Task, TaskUser } from '#core/records/task.ts';
import { getActiveBlockers } from '#core/services/taskBlockers.ts';
import type { AppStore } from '#core/store/createAppStore.ts';
import type { ListedTask } from '#core/store/state.ts';
import { StoreContext, useSelect } from '#core/store/useAppContext.ts';
import { useCatchUp } from '#ui/hooks/useCatchUp.ts';
import { type MoreState, usePages } from '#ui/loading/usePages.ts';
import type { LoadState } from '#ui/loading/useRequest.ts';
import { writtenTasks } from '../create/writtenTasks.ts';
import { takeLoaded } from './takeLoaded.ts';

/** What every answer with a page of tasks says. */
export interface TaskAnswer {
  readonly tasks: readonly Task[];
  readonly task_users: readonly TaskUser[];
  /** Where the list has pages. */
  readonly last_page?: number;
  /** Over all pages. */
  readonly total_count?: number;
}

interface TaskPagesOptions {
  /** Names the list. While another one loads, the tasks of this one are out of view. None where there is nothing to ask for. */
  readonly list: string | undefined;
  /** All else that the request depends on: while that changes, the former tasks stay. */
  readonly filters?: string;
  /** May take what else the answer says into the store, unless the signal is aborted by then. */
  readonly send: (page: number, signal: AbortSignal) => Promise<ServiceResult<TaskAnswer>>;
  /** Whether a task of the store belongs to the list. Keep the same function while it says the same. */
  readonly isListed?: (task: ListedTask) => boolean;
}

export interface TaskPages extends LoadState<readonly ListedTask[]> {
  /** What the store has of the list, also before the first answer: tasks that have just been written stand there. */
  readonly tasks: readonly ListedTask[];
  /** In view are the tasks that fitted the former filters. */
  readonly isRefreshing: boolean;
  readonly more: MoreState | undefined;
  /** Over all pages. */
  readonly total: number;
}

const isAny = () => true;

/**
 * A list of tasks, page by page. It lives in the store, where live events and the person's own changes keep it current;
 * what they have written here and the server doesn't have yet stays in it.
 */
export function useTaskPages({ list, filters = '', send, isListed = isAny }: TaskPagesOptions): TaskPages {
  const store = useContext(StoreContext)!;
  const stored = useSelect('tasks', (tasks) => tasks);
  const request = useRef<{ readonly signal: AbortSignal; readonly before: readonly ListedTask[] }>(undefined);

  const setTasks = useCallback(
    (update: (now: readonly ListedTask[]) => readonly ListedTask[]) =>
      store.setItemFn('tasks', (now) =>
        writtenTasks.withWritten(takeLoaded(update(now), now, request.current?.before ?? now), now),
      ),
    [store],
  );
  const pages = usePages<TaskAnswer, ListedTask>(
    list && `${list} ${filters}`,
    async ({ page }, signal) => {
      if (request.current?.signal !== signal) request.current = { signal, before: store.now().tasks };
      const answer = await send(page, signal);
      if (!answer.success || signal.aborted) return answer;
      takePeople(store, answer);
      void takeBlockers(store, answer.tasks);
      return answer;
    },
    ({ tasks, last_page = 1 }, { page }) => ({ rows: tasks, hasMore: page < last_page }),
    [stored, setTasks],
  );
  useCatchUp(() => void pages.reload());

  const [shown, setShown] = useState<string>();
  if (pages.data && shown !== list) setShown(list);
  const isThere = list !== undefined && (pages.data !== undefined || shown === list);
  const hasFailed = pages.failure !== undefined;
  const listed = useMemo(() => stored.filter(isListed), [stored, isListed]);
  const isKept = pages.data !== undefined || (isThere && !hasFailed);
  return {
    tasks: listed,
    data: isKept ? listed : undefined,
    isLoading: !isKept && !hasFailed,
    isRefreshing: isKept && pages.data === undefined,
    failure: pages.failure,
    reload: pages.reload,
    more: pages.more,
    total: pages.latest?.total_count ?? 0,
  };
}

function takePeople(store: AppStore, { tasks, task_users }: TaskAnswer): void {
  const ids = new Set(tasks.map(({ id }) => id));
  store.setItemFn('taskUsers', (rows) => [...rows.filter(({ task_id }) => !ids.has(task_id)), ...task_users]);
}

/** Whom the tasks wait for. Without it the list is still of use. */
async function takeBlockers(store: AppStore, tasks: readonly Task[]): Promise<void> {
  const ids = tasks.map(({ id }) => id);
  const answer = await getActiveBlockers(ids);
  if (!answer.success) return;
  const ofOthers = Object.entries(store.now().taskBlockers).filter(([taskId]) => !ids.includes(taskId));
  const found = answer.blockers.map((blocker) => [blocker.task_id, blocker] as const);
  store.setItem('taskBlockers', Object.fromEntries([...ofOthers, ...found]));
}
