import { sameId } from '../lib/sameId.ts';
import type { Task } from '../records/task.ts';
import { updateTask } from '../services/tasks.ts';
import type { AppStore } from '../store/createAppStore.ts';
import { patchTask } from './patchTask.ts';

/** Notes a pull request on its task. Shown once the server has it: rows ask the server then how it stands. */
export async function notePullRequest(store: AppStore, taskId: Task['id'], pr: string): Promise<void> {
  if (store.now().tasks.find(({ id }) => sameId(id, taskId))?.pr === pr) return;
  const answer = await updateTask({ id: taskId, pr });
  if (answer.success) patchTask(store, taskId, { pr: answer.task.pr });
  else console.error('[Git] The pull request could not be noted on its task:', answer);
}
