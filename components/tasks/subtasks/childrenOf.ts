/*
 * Finds the sub-tasks of a task without searching the whole list for each one. The tasks are
 * grouped by parent in a single pass, the grouping is memoized by list, and a lookup then reads
 * one entry of the map.
 */
import type { Task } from '#core/records/task.ts';
import { memoizeByList } from '#core/store/memoizeByList.ts';
import type { ListedTask } from '#core/store/state.ts';

/**
 * Shared by all tasks without sub-tasks, so they get the same array each time and a comparison by
 * identity sees no change.
 */
const NONE: readonly ListedTask[] = [];

const byParent = memoizeByList((tasks: readonly ListedTask[]) => {
  const children = new Map<string, ListedTask[]>();
  for (const task of tasks) {
    // Tasks at the top level have no parent and belong to no group.
    if (!task.parent_task_id) continue;
    const siblings = children.get(task.parent_task_id);
    if (siblings) siblings.push(task);
    else children.set(task.parent_task_id, [task]);
  }
  return children;
});

/** The loaded sub-tasks of a task, in the list's order. */
export const childrenOf = (taskId: Task['id'], tasks: readonly ListedTask[]) => byParent(tasks).get(taskId) ?? NONE;
