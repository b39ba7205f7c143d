import { useCallback, useContext } from 'react';
import { sameId } from '#core/lib/sameId.ts';
import type { Task } from '#core/records/task.ts';
import { updateTask } from '#core/services/tasks.ts';
import type { AppStore } from '#core/store/createAppStore.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { patchTask } from '#core/tasks/patchTask.ts';
import type { AfterPush } from '../../git/changes/promisedPushes.ts';
import { ownRunningTimer } from '../ownRunningTimer.ts';

/** What a task's page has to do with the push of its branch. */
export function useAfterPush(): (taskId: Task['id']) => AfterPush {
  const store = useContext(StoreContext)!;
  return useCallback(
    (taskId) => ({
      notePullRequest: (address) => void notePullRequest(store, taskId, address),
      isGoingOn() {
        const { timers, userData } = store.now();
        return sameId(ownRunningTimer(timers, userData?.companyUser.id)?.task_id, taskId);
      },
    }),
    [store],
  );
}

/** Shown once the server has it: rows ask the server then how it stands. */
async function notePullRequest(store: AppStore, taskId: Task['id'], pr: string): Promise<void> {
  if (store.now().tasks.find(({ id }) => sameId(id, taskId))?.pr === pr) return;
  const answer = await updateTask({ id: taskId, pr });
  if (answer.success) patchTask(store, taskId, { pr: answer.task.pr });
  else console.error('[Timer] The pull request could not be noted on its task:', answer);
}
