import { sameId } from '../lib/sameId.ts';
import { serverNow } from '../lib/time.ts';
import type { Task } from '../records/task.ts';
import type { Contents } from '../store/createContents.ts';
import { patchTask } from './patchTask.ts';

/** Takes a task that the server has taken back out of all lists, with the news that there is one. */
export function forgetTask(store: Contents, id: Task['id']): void {
  store.batch(() => {
    patchTask(store, id, { deleted_at: serverNow() });
    store.setItemFn('tasks', (tasks) => tasks.filter((task) => !sameId(task.id, id)));
    store.setItemFn('notifications', (rows) => rows.filter(({ task_id }) => !sameId(task_id, id)));
  });
}
