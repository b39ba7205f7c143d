import { useCallback, useContext } from 'react';
import { loadOnDemand } from '#core/lib/loadOnDemand.ts';
import type { Task } from '#core/records/task.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import type { TaskEdit } from '#core/tasks/taskEdits.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { useChangeTask } from '../changes/useChangeTask.ts';

interface StatusOptions {
  /** The task is in view, so that a dialog need not open it. */
  readonly isOpen?: boolean;
  /** What to say when the server refuses without a reason. */
  readonly failure?: string;
}

/**
 * Changes the status of a task, for its row, its own view and every dialog. When the server won't offer it on the job board
 * yet, a dialog says why and settles it. Resolves to whether the task has the status in the end; `along` is what else its
 * record holds then.
 */
export function useChangeStatus({ isOpen = false, failure }: StatusOptions = {}) {
  const store = useContext(StoreContext)!;
  const changeTask = useChangeTask(failure);

  return useCallback(
    async (id: Task['id'], status: string, along?: TaskEdit): Promise<boolean> => {
      const answer = await changeTask(id, { status }, along);
      if (answer.success || answer.code !== 'job_board_blocked') return answer.success;
      const dialog = await loadOnDemand(() => import('./ListingBlockedDialog.tsx')).catch(() => undefined);
      if (!dialog) {
        toastFailure(answer, "This task can't be listed yet.");
        return false;
      }
      return dialog.settleListing({
        blockers: answer.blockers ?? [{ type: '', message: answer.message ?? '' }],
        list: (more) => changeTask(id, { status, ...more }, along),
        onOpenTask: isOpen ? undefined : () => store.openView('task', id, 'standalone'),
      });
    },
    [store, changeTask, isOpen],
  );
}
