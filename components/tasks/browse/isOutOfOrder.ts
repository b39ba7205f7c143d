import { isDoneStatus, STATUS_DELETED } from '#core/lib/statuses.ts';
import type { StatusRow, Task } from '#core/records/task.ts';

/**
 * Whether the server would give the list otherwise now: a task has changed so that another place is its own, or it is
 * finished and the list leaves those out. `sorted` are the same tasks in the list's order.
 */
export function isOutOfOrder(
  tasks: readonly Task[],
  sorted: readonly Task[],
  status: string,
  statuses: readonly StatusRow[],
): boolean {
  const isGone = (task: Task) => {
    const own = shownStatus(task);
    return isDoneStatus(own, statuses) && status !== 'all' && status !== own;
  };
  return tasks.some((task, at) => task !== sorted[at] || isGone(task));
}

/** A deleted task keeps the status that it had. */
export const shownStatus = ({ status, deleted_at }: Task): string => (deleted_at ? STATUS_DELETED : status);
