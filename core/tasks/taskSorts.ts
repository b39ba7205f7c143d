import { getNumericStatus } from '../lib/statuses.ts';
import { comparePriority } from '../lib/taskOrder.ts';
import { readInstant } from '../lib/time.ts';
import type { SortDirection } from '../records/sortDirection.ts';
import type { Task } from '../records/task.ts';
import type { TaskSort as ServerSort } from '../services/taskLists.ts';

/** The orders that lists of tasks offer: the same words in every address, under `sort`. */
export const SORT_PRIORITY = 'sort-priority';
export const SORT_USER_ASC = 'sort-user-asc';
export const SORT_USER_DESC = 'sort-user-desc';
export const SORT_NEWEST = 'sort-newest';
export const SORT_OLDEST = 'sort-oldest';
export const SORT_MOST_COMPLETE = 'most-complete';
export const SORT_LEAST_COMPLETE = 'least-complete';
export const SORT_LAST_STATUS_UPDATED = 'last-status-updated';
export const SORT_FIRST_STATUS_UPDATED = 'first-status-updated';
export const SORT_MOST_RECENTLY_UPDATED = 'most-recently-updated';
export const SORT_PROJECT = 'sort-project';
export const SORT_DUE_DATE = 'sort-due-date';
export const SORT_ACTIVITY = 'sort-activity';

interface TaskSort {
  /** What the server is asked for. */
  readonly request: readonly [sort: ServerSort, direction: SortDirection];
  /** What a page can order by itself; without it the server's order stands. */
  readonly rank?: (task: Task) => string | number;
}

const TASK_SORTS = {
  [SORT_PRIORITY]: { request: ['priority', 'asc'] },
  [SORT_USER_ASC]: { request: ['sort-user', 'asc'] },
  [SORT_USER_DESC]: { request: ['sort-user', 'desc'] },
  [SORT_NEWEST]: { request: ['created_at', 'desc'], rank: createdAt },
  [SORT_OLDEST]: { request: ['created_at', 'asc'], rank: createdAt },
  [SORT_MOST_COMPLETE]: { request: ['status', 'desc'], rank: progress },
  [SORT_LEAST_COMPLETE]: { request: ['status', 'asc'], rank: progress },
  [SORT_LAST_STATUS_UPDATED]: { request: ['status_updated', 'desc'], rank: statusChangedAt },
  [SORT_FIRST_STATUS_UPDATED]: { request: ['status_updated', 'asc'], rank: statusChangedAt },
  [SORT_MOST_RECENTLY_UPDATED]: { request: ['updated_at', 'desc'], rank: (task) => task.updated_at ?? '' },
  [SORT_PROJECT]: { request: ['project', 'asc'] },
  [SORT_DUE_DATE]: { request: ['due_date', 'asc'], rank: dueDay },
  [SORT_ACTIVITY]: { request: ['activity', 'desc'], rank: lastActivity },
} as const satisfies Record<string, TaskSort>;

export type TaskSortKey = keyof typeof TASK_SORTS;

/** An address may name any other: the order is up to the server then. */
const findSort = (key: string): TaskSort =>
  Object.hasOwn(TASK_SORTS, key) ? TASK_SORTS[key as TaskSortKey] : { request: ['', 'asc'] };

export const taskSortRequest = (key: string) => findSort(key).request;

/** Tasks in the order of a key, as far as a page can tell; equal ones keep theirs. */
export function sortTasks<Listed extends Task>(tasks: readonly Listed[], key: string): readonly Listed[] {
  if (key === SORT_PRIORITY) return tasks.toSorted(comparePriority);
  const { request, rank } = findSort(key);
  if (!rank) return tasks;
  const sign = request[1] === 'asc' ? 1 : -1;
  return tasks
    .map((task) => ({ task, rank: rank(task) })) // once for each, not for each comparison
    .toSorted((a, b) => (a.rank === b.rank ? 0 : a.rank < b.rank ? -sign : sign))
    .map(({ task }) => task);
}

function createdAt(task: Task): string {
  return task.created_at ?? '';
}

function statusChangedAt(task: Task): string {
  return task.changed_status_at || createdAt(task);
}

function progress(task: Task): number {
  return getNumericStatus(task.status);
}

/** "none" sorts behind every day. */
function dueDay({ due_date }: Task): string {
  return !due_date || due_date.startsWith('0000') ? 'none' : due_date.slice(0, 10);
}

function lastActivity(task: Task): number {
  const times = [task.last_task_message_created_at, task.updated_at];
  return Math.max(...times.map((time) => readInstant(time || task.created_at)?.valueOf() ?? 0));
}
