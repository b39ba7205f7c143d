import { sameId } from '#core/lib/sameId.ts';
import type { Project } from '#core/records/project.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastError, toastSuccess } from '#ui/toasts/toasts.ts';
import { mayHaveVaultData } from '../move/hasVaultData.ts';
import { MOVES_WITH_PARENT, useMoveWithVault } from '../move/useMoveWithVault.ts';
import { useOpenTask } from '../open/openTask.ts';

/** Moves the open task to another project, with the logins of its files. */
export function useChangeProject() {
  const { saved, setLoading, handleAutoUpdateTask } = useOpenTask();
  const { moveWithVault } = useMoveWithVault();

  return async (projectId: Project['id']): Promise<void> => {
    if (!saved) {
      return toastError('Still loading this task, so the project was not changed. Try again in a moment.');
    }
    if (saved.parent_task_id) return toastError(MOVES_WITH_PARENT);
    if (sameId(projectId, saved.project_id)) return;
    if (!mayHaveVaultData(saved)) return void handleAutoUpdateTask('project_id', projectId);
    setLoading('updating');
    try {
      const answer = await moveWithVault(saved, projectId);
      if (!answer.success) toastFailure(answer, 'Move failed');
      else if (answer.hasLogins) toastSuccess('Task moved + vault items re-encrypted');
    } catch (error) {
      console.error('[Task] It could not be moved:', error instanceof Error ? error.name : error);
      toastError('Failed to move task with vault');
    } finally {
      setLoading('');
    }
  };
}
