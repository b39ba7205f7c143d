import { useEffect } from 'react';
import type { Task } from '#core/records/task.ts';
import type { AppStore } from '#core/store/createAppStore.ts';
import type { Created } from '#core/tasks/listNewTask.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import { toastWithStep } from '#ui/toasts/toasts.ts';

/** Whether a list shows a task, by itself and the ids of those who are on it. */
type IsShown = (task: Task, people: readonly number[]) => boolean;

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
  const people = task_users.map(({ company_user_id }) => company_user_id);
  if ([...lists].every((isShown) => isShown(task, people))) return false;
  const name = task.title ? `“${task.title}”` : 'The new task';
  toastWithStep(`${name} is created, but doesn't fit this list.`, 'Open', () =>
    store.openView('task', task.id, 'standalone'),
  );
  return true;
}
