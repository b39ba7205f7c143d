import { useCallback, useContext, useEffect, useMemo, useRef, useState } from 'react';
import type { ServiceResult, ServiceSuccess } from '#core/records/result.ts';
import type { Task, TaskUser } from '#core/records/task.ts';
import { getActiveBlockers } from '#core/services/taskBlockers.ts';
import type { AppStore } from '#core/store/createAppStore.ts';
import type { ListedTask } from '#core/store/state.ts';
import { takeLoaded } from '#core/store/takeLoaded.ts';
import { StoreContext, useSelect } from '#core/store/useAppContext.ts';
import { taskEdits } from '#core/tasks/taskEdits.ts';
import { useCatchUp } from '#ui/hooks/useCatchUp.ts';
import { type MoreState, usePages } from '#ui/loading/usePages.ts';
import type { LoadState } from '#ui/loading/useRequest.ts';
import { writtenTasks } from '../create/writtenTasks.ts';
import { takePeople } from '../people/takePeople.ts';

/** What every answer with a page of tasks says. */
export interface TaskAnswer {
  readonly tasks: readonly Task[];
  readonly task_users: readonly TaskUser[];
  /** Where the list has pages. */
  readonly last_page?: number;
  /** Over all pages, like the counts that follow. */
  readonly total_count?: number;
  readonly in_progress_count?: number;
  readonly not_started_count?: number;
  readonly hold_count?: number;
}

interface TaskPagesOptions {
  /** Names the list. While another one loads, the tasks of this one are out of view. None where there is nothing to ask for. */
  readonly list: string | undefined;
  /** All else that the request depends on: while that changes, the former tasks stay. */
  readonly filters?: string;
  /** In which order the request asks for them. Where that can't be had, the tasks stay, with the failure. */
  readonly order?: string;
  /** The first page, where the client has begun with it (`beginWithTasks`). */
  readonly first?: ServiceSuccess<TaskAnswer> | undefined;
  /** Something else will be asked for in a moment, so that an answer under way is of no use any more. */
  readonly isWaiting?: boolean;
  /** May take what else the answer says into the store, unless the signal is aborted by then. */
  readonly send: (page: number, signal: AbortSignal) => Promise<ServiceResult<TaskAnswer>>;
  /** Where the store has the list. */
  readonly keptIn?: 'tasks' | 'waitingTasks';
  /** Events bring new tasks into it as well: who returns to the window soon finds it as it was. */
  readonly isLive?: boolean;
  /** Whether a task of the store belongs to the list. Keep the same function while it says the same. */
  readonly isListed?: (task: ListedTask) => boolean;
}

export interface TaskPages extends LoadState<readonly ListedTask[]> {
  /** What the store has of the list, also before the first answer: tasks that have just been written stand there. */
  readonly tasks: readonly ListedTask[];
  /** In view are the tasks that fitted the former filters. */
  readonly isRefreshing: boolean;
  /** The same, or they are still in their former order, since another one could not be had. */
  readonly isFormer: boolean;
  /** There are no further pages. */
  readonly isComplete: boolean;
  readonly more: MoreState | undefined;
  /** Over all pages. */
  readonly total: number;
  /** What the server last said of the list in view. */
  readonly answer: TaskAnswer | undefined;
  /** How often the list was loaded from its beginning. */
  readonly loads: number;
}

interface Request {
  readonly signal: AbortSignal;
  /** The tasks that were listed when it was sent. */
  readonly before: readonly ListedTask[];
  readonly withLater: ReturnType<typeof taskEdits.beginLoad>;
}

const isAny = () => true;

/**
 * A list of tasks, page by page. It lives in the store, where live events and the person's own changes keep it current;
 * what they have written here and the server doesn't have yet stays in it.
 */
export function useTaskPages({
  list,
  filters = '',
  order = '',
  first,
  isWaiting = false,
  send,
  keptIn = 'tasks',
  isLive = false,
  isListed = isAny,
}: TaskPagesOptions): TaskPages {
  const store = useContext(StoreContext)!;
  const stored = useSelect(keptIn, (tasks) => tasks);
  const request = useRef<Request>(undefined);

  const setTasks = useCallback(
    (update: (now: readonly ListedTask[]) => readonly ListedTask[]) =>
      store.setItemFn(keptIn, (now) => {
        const { before, withLater } = request.current!;
        const loaded = update(now).map((task) => withLater(task.id, task));
        return writtenTasks.withWritten(takeLoaded(loaded, now, before), now);
      }),
    [store, keptIn],
  );
  const pages = usePages<TaskAnswer, ListedTask>(
    isWaiting ? undefined : list && `${list} ${filters} ${order}`,
    async ({ page }, signal) => {
      if (request.current?.signal !== signal) {
        request.current = { signal, before: store.now()[keptIn], withLater: taskEdits.beginLoad() };
      }
      const answer = await send(page, signal);
      if (!answer.success || signal.aborted) return answer;
      takePeople(store, answer);
      if (keptIn === 'tasks') store.setItem('tasksOf', list);
      void takeBlockers(store, answer.tasks);
      return answer;
    },
    ({ tasks, last_page = 1 }, { page }) => ({ rows: tasks, hasMore: page < last_page }),
    [stored, setTasks],
    { first },
  );
  useEffect(() => {
    if (first) void takeBlockers(store, first.tasks);
  }, [store, first]);
  useCatchUp(() => void pages.reload(), { lastLoad: isLive && !pages.failure ? pages.loads : undefined });

  /** What the last answer was about: it stays in view while another one to the same list is on its way. */
  const [shown, setShown] = useState<{
    readonly list: string | undefined;
    readonly filters: string;
    readonly answer: TaskAnswer;
  }>();
  const { latest } = pages;
  if (latest && (shown?.list !== list || shown?.answer !== latest)) setShown({ list, filters, answer: latest });

  const { data, failure, reload, more } = pages;
  const hasFormer = !data && list !== undefined && shown?.list === list;
  const isRefreshing = hasFormer && failure === undefined;
  const isFormer = isRefreshing || (hasFormer && shown.filters === filters);
  const isThere = data !== undefined || isFormer;
  const tasks = useMemo(() => stored.filter(isListed), [stored, isListed]);
  const answer = isFormer ? shown!.answer : latest;
  return {
    tasks,
    data: isThere ? tasks : undefined,
    isLoading: !isThere && failure === undefined,
    isRefreshing,
    isFormer,
    isComplete: data !== undefined && !more && failure === undefined,
    failure,
    reload,
    more,
    total: answer?.total_count ?? 0,
    answer,
    loads: pages.loads,
  };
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
