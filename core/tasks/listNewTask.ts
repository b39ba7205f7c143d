import type { Task, TaskUser } from '../records/task.ts';
import type { Contents } from '../store/createContents.ts';
import { addMissing } from '../store/lists.ts';

/** What the server says of a task that was just made. */
export interface Created {
  readonly task: Task;
  readonly task_users: readonly TaskUser[];
}

/** Puts a task that was just created first in the list in view, with those who are on it. */
export function listNewTask({ setItemFn, batch }: Contents, { task, task_users }: Created): void {
  batch(() => {
    setItemFn('tasks', (tasks) => addMissing(tasks, [task], false));
    setItemFn('taskUsers', (rows) => addMissing(rows, task_users));
  });
}
