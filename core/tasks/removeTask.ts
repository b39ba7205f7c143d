import { isStillThere } from '../api/isStillThere.ts';
import { serverNow } from '../lib/time.ts';
import type { Task } from '../records/task.ts';
import { deleteTask, restoreTask } from '../services/tasks.ts';
import { inOwnTurn } from '../session/inOwnTurn.ts';
import type { AppStore } from '../store/createAppStore.ts';
import { addMissing } from '../store/lists.ts';
import { patchTask } from './patchTask.ts';
import { taskEdits } from './taskEdits.ts';

/** Deletes a task, at once on every list. A refusal brings it back; the caller tells of it. */
export function removeTask(store: AppStore, id: Task['id']) {
  const edit = { deleted_at: serverNow() };
  return taskEdits.addEdit(id, edit).save(
    async () => {
      const answer = await deleteTask(id);
      return isStillThere(answer) ? answer : { success: true };
    },
    () => patchTask(store, id, edit),
  );
}

/** Brings back a task that was deleted, also where its list was loaded anew meanwhile. */
export async function bringTaskBack(store: AppStore, task: Task) {
  const answer = await inOwnTurn(`task ${task.id}`, () => restoreTask(task));
  if (!answer.success) return answer;
  store.batch(() => {
    store.setItemFn('tasks', (tasks) => addMissing(tasks, [task]));
    patchTask(store, task.id, { deleted_at: null });
  });
  return answer;
}
