import type { Task, TaskUser } from '#core/records/task.ts';
import type { AppStore } from '#core/store/createAppStore.ts';
import { withOwnMarks } from '#core/tasks/ownMarks.ts';

interface LoadedTasks {
  readonly tasks: readonly Task[];
  readonly task_users: readonly TaskUser[];
}

/** Takes over who is on loaded tasks, and how the person plans with them. */
export function takePeople(store: AppStore, { tasks, task_users }: LoadedTasks): void {
  const ids = new Set(tasks.map(({ id }) => String(id)));
  store.setItemFn('taskUsers', (rows) => [
    ...rows.filter(({ task_id }) => !ids.has(task_id)),
    ...withOwnMarks(task_users),
  ]);
}
