import { useEffect } from 'react';
import type { Task } from '#core/records/task.ts';
import type { AppStore } from '#core/store/createAppStore.ts';
import { findById } from '#core/store/findById.ts';
import type { TaskAround } from '#core/tasks/fitsFilters.ts';
import type { Created } from '#core/tasks/listNewTask.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import { toastSuccess, toastWithStep } from '#ui/toasts/toasts.ts';

type IsShown = (task: Task, around: TaskAround) => boolean;

const lists = new Set<IsShown>();

/** For each list in view: says which new tasks it will show, wherever they are written. */
export function useShownNewTasks(isShown: IsShown): void {
  const latest = useSteadyCallback(isShown);
  useEffect(() => {
    lists.add(latest);
    return () => void lists.delete(latest);
  }, [latest]);
}

/** Says which new tasks the list in view leaves out, and leads to a single one. Returns whether there are any. */
export function toastLeftOut(store: AppStore, ...created: readonly Created[]): boolean {
  const leftOut = created.filter(({ task, task_users }) => {
    const around = {
      people: task_users.map(({ company_user_id }) => company_user_id),
      clientStatus: findById(store.now().projects, task.project_id)?.client_status ?? undefined,
    };
    return ![...lists].every((isShown) => isShown(task, around));
  });
  const [first] = leftOut;
  if (!first) return false;
  if (leftOut.length > 1) {
    toastSuccess(`${leftOut.length} tasks are created, but don't fit this list.`);
    return true;
  }
  const { id, title } = first.task;
  const name = title ? `“${title}”` : 'The new task';
  toastWithStep(`${name} is created, but doesn't fit this list.`, 'Open', () =>
    store.openView('task', id, 'standalone'),
  );
  return true;
}
