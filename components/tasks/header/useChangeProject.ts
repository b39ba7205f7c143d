/*
 * Checks whether the open task may change its project, then hands it to the shared move hook and
 * reports a refusal.
 */
import { sameId } from '#core/lib/sameId.ts';
import type { Project } from '#core/records/project.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastError } from '#ui/toasts/toasts.ts';
import { useMoveTasks } from '../move/useMoveTasks.ts';
import { MOVES_WITH_PARENT } from '../move/useMoveWithVault.ts';
import { useOpenTask } from '../open/openTask.ts';

/** Moves the open task to another project, with the logins of its files. */
export function useChangeProject() {
  const { saved, setLoading } = useOpenTask();
  const moveTasks = useMoveTasks(false);

  return async (projectId: Project['id']): Promise<void> => {
    if (!saved) {
      return toastError('Still loading this task, so the project was not changed. Try again in a moment.');
    }
    if (saved.parent_task_id) return toastError(MOVES_WITH_PARENT);
    if (sameId(projectId, saved.project_id)) return;
    // Set after the early returns, so none of them leaves the task marked as updating.
    setLoading('updating');
    // One task is sent, so the first value is its refusal; with no values, refusal is undefined
    // and no message appears.
    const [refusal] = (await moveTasks([saved.id], projectId)).values();
    setLoading('');
    if (refusal) toastFailure(refusal, "The project couldn't be changed. Try again in a moment.");
  };
}
