import { useEffect } from 'react';
import type { Task } from '#core/records/task.ts';
import type { AppStore } from '#core/store/createAppStore.ts';
import { findById } from '#core/store/findById.ts';
import type { TaskAround } from '#core/tasks/fitsFilters.ts';
import type { Created } from '#core/tasks/listNewTask.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import { toastWithStep } from '#ui/toasts/toasts.ts';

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

/** Tells of a new task that the list in view leaves out, and leads to it. Says whether that was so. */
export function tellLeftOut(store: AppStore, { task, task_users }: Created): boolean {
  const around = {
    people: task_users.map(({ company_user_id }) => company_user_id),
    clientStatus: findById(store.now().projects, task.project_id)?.client_status ?? undefined,
  };
  if ([...lists].every((isShown) => isShown(task, around))) return false;
  const name = task.title ? `“${task.title}”` : 'The new task';
  toastWithStep(`${name} is created, but doesn't fit this list.`, 'Open', () =>
    store.openView('task', task.id, 'standalone'),
  );
  return true;
}
