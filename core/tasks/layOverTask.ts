import type { Task } from '../records/task.ts';
import type { Contents } from '../store/createContents.ts';
import { changeRow } from '../store/lists.ts';

/** Brings newer fields into a task's record wherever it is held: in the list in view, and where it is open. */
export function layOverTask({ setItemFn, batch }: Contents, id: Task['id'], fields: Partial<Task>): void {
  batch(() => {
    setItemFn('tasks', (tasks) => changeRow(tasks, id, () => fields));
    setItemFn('openTasks', (tasks) => changeRow(tasks, id, () => fields));
  });
}
