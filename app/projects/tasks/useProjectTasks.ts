/*
 * Loads the tasks of one project and returns the pages, their top-level rows and whether these
 * have fallen out of order. Without done, tasks come page by page with the filters and sort sent
 * along, and each successful answer also puts the project, its people and its tags in the store.
 * With done, one answer brings the tasks of that status, which are sorted and filtered here.
 * useTaskPages drives both through send.
 */
import { useCallback, useContext, useMemo, useState } from 'react';
import { isOutOfOrder, shownStatus } from '#components/tasks/browse/isOutOfOrder.ts';
import { type TaskAnswer, useTaskPages } from '#components/tasks/browse/useTaskPages.ts';
import { sameId } from '#core/lib/sameId.ts';
import type { Project } from '#core/records/project.ts';
import type { ServiceResult } from '#core/records/result.ts';
import type { Task } from '#core/records/task.ts';
import { loadProjectTasks, loadTasksByStatus, type ProjectTasks } from '#core/services/projects.ts';
import type { AppStore } from '#core/store/createAppStore.ts';
import type { ListedTask } from '#core/store/state.ts';
import { StoreContext, useSelect } from '#core/store/useAppContext.ts';
import { inBacklogOrder } from '#core/tasks/moveInBacklog.ts';
import type { TaskFilters } from '#core/tasks/taskFilters.ts';
import { sortTasks, taskSortRequest } from '#core/tasks/taskSorts.ts';
import { findDone } from './findDone.ts';
import { isProjectSort } from './projectSorts.ts';
import type { TaskView } from './useTaskView.ts';

/**
 * Sent when the sort isn't one of PROJECT_SORTS. The rows are then compared with their own order
 * below, not with a sorted copy.
 */
const SERVERS_ORDER = ['', 'asc'] as const;
/**
 * One shared list keeps its identity between renders, so it doesn't make useMemo run again as a
 * fresh one would.
 */
const NONE: readonly never[] = [];

/** The tasks of a project that fit the filters, and the project itself; or those that are done in one way. */
export function useProjectTasks(
  projectId: Project['id'],
  filters: TaskFilters,
  { done, isAll, search: { isTyping } }: TaskView,
  onFailure: (() => void) | undefined,
) {
  const store = useContext(StoreContext)!;
  const { search, sort, tag, user } = filters;
  const status = isAll ? 'all' : filters.status;
  // isListed goes by these ids and not by status, so a finished task that is reopened still passes
  // until the next load. isOutdated reports it in the meantime.
  const [doneIds, setDoneIds] = useState<readonly Task['id'][]>(NONE);
  const isListed = useCallback(
    (task: ListedTask) => sameId(task.project_id, projectId) && (!done || doneIds.includes(task.id)),
    [projectId, done, doneIds],
  );

  const loadOpen = async (page: number, signal: AbortSignal) => {
    const [field, direction] = isProjectSort(sort) ? taskSortRequest(sort) : SERVERS_ORDER;
    const answer = await loadProjectTasks(projectId, search, field, direction, page, tag, user, status, signal);
    // An aborted request may be for a project no longer in view, so its answer must not reach the
    // store.
    if (signal.aborted) return answer;
    if (answer.success) select(store, answer);
    else {
      // If this project is already the selected one, a failed load leaves its people and tags
      // alone. Otherwise they are replaced, so those of the previous project don't linger.
      const { selectedProject, projects } = store.now();
      const project = projects.find(({ id }) => sameId(id, projectId)); // as the strip knows it
      if (selectedProject?.id !== project?.id) {
        select(store, { project, project_users: NONE, tags: project?.tags ?? NONE });
      }
      // A later page that fails leaves the earlier ones usable, so only the first is reported.
      if (page === 1) onFailure?.();
    }
    return answer;
  };
  // The total counts top-level tasks, as rows does: three tasks with four sub-tasks give 3. It is
  // taken before findDone filters, so fewer rows may be shown.
  const loadDone = async (way: Task['status'], signal: AbortSignal): Promise<ServiceResult<TaskAnswer>> => {
    const answer = await loadTasksByStatus(projectId, way, signal);
    if (!answer.success || signal.aborted) return answer;
    setDoneIds(answer.tasks.map(({ id }) => id));
    const tasks = latestFirst(answer.tasks);
    return { ...answer, tasks, total_count: tasks.filter(isTopLevel).length };
  };
  // For finished tasks, filters and order stay constant, because findDone applies the filters to
  // an answer that already holds them all.
  const pages = useTaskPages({
    list: done ? `${done} tasks of ${projectId}` : `tasks of ${projectId}`,
    filters: done ? '' : JSON.stringify([search, tag, user, status]),
    order: done ? '' : sort,
    isWaiting: isTyping && !done,
    isLive: !done,
    send: (page, signal) => (done ? loadDone(done, signal) : loadOpen(page, signal)),
    isListed,
  });

  const taskUsers = useSelect('taskUsers', (all) => (done ? all : NONE));
  const tasks = useMemo(
    () => (done ? findDone(pages.tasks, { search, tag, user }, taskUsers) : pages.tasks),
    [pages.tasks, done, search, tag, user, taskUsers],
  );
  const rows = useMemo(() => tasks.filter(isTopLevel), [tasks]);
  const statuses = useSelect('statusLists', (all) => all);
  // Finished rows are also outdated once one of them shows another status. Sorting by priority
  // means the backlog's order, which people set by hand, so it doesn't go through sortTasks.
  const isOutdated = useMemo(() => {
    const differs = (sorted: readonly Task[], asked = status) => isOutOfOrder(rows, sorted, asked, statuses);
    if (done) return differs(latestFirst(rows), done) || rows.some((task) => shownStatus(task) !== done);
    if (sort === 'sort-priority') return differs(inBacklogOrder(rows));
    return differs(isProjectSort(sort) ? sortTasks(rows, sort) : rows);
  }, [rows, done, sort, status, statuses]);
  // Rows that are being refreshed are about to be replaced, so they don't count as outdated.
  const isLoaded = pages.data !== undefined && !pages.isRefreshing;
  return { pages: { ...pages, tasks, data: pages.data && rows }, rows, isOutdated: isOutdated && isLoaded };
}

interface Selected extends Pick<ProjectTasks, 'project_users' | 'tags'> {
  readonly project: Project | undefined;
}

/**
 * Batched because the three belong together: nobody should see the new project with the tags of
 * the old one.
 */
function select(store: AppStore, { project, project_users, tags }: Selected): void {
  store.batch(() => {
    store.setItem('selectedProject', project);
    store.setItem('projectUsers', project_users);
    store.setItem('tags', tags);
  });
}

const isTopLevel = (task: Task) => !task.parent_task_id;

/**
 * Tasks with equal times keep the order they came in, as toSorted is stable. It also returns a
 * copy, so the answer's own array stays as it was.
 */
function latestFirst<Listed extends Task>(tasks: readonly Listed[]): readonly Listed[] {
  const changedAt = ({ updated_at }: Task) => updated_at ?? '';
  const compare = (one: string, other: string) => (one === other ? 0 : one < other ? 1 : -1);
  return tasks.toSorted((one, other) => compare(changedAt(one), changedAt(other)));
}
