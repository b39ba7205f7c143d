import { useContext } from 'react';
import { ownRefusal } from '#core/api/ownRefusal.ts';
import { loadOnDemand } from '#core/lib/loadOnDemand.ts';
import type { Project } from '#core/records/project.ts';
import type { ServiceFailure } from '#core/records/result.ts';
import type { Task } from '#core/records/task.ts';
import { getSubtasks } from '#core/services/tasks.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { changeTask } from '#core/tasks/changeTask.ts';
import { useVault } from '#core/vault/useVault.ts';
import { hasVaultData } from './hasVaultData.ts';

type MovedTask = Pick<Task, 'id' | 'project_id' | 'files' | 'child_task_id'>;
interface Moved {
  readonly success: true;
  readonly hasLogins: boolean;
  /** Its sub-tasks as they were. */
  readonly parts: readonly Task[];
}

/** Said wherever somebody tries to move a sub-task. */
export const MOVES_WITH_PARENT = "Subtasks move with their parent. Change the parent task's project instead.";

/**
 * Moves a task to another project with the logins and notes of its files, and with those of its sub-tasks, so that the
 * people of that project can open them. What does not open stops the move, as a locked vault does.
 */
export function useMoveWithVault() {
  const store = useContext(StoreContext)!;
  const { isUnlocked, getProjectVaultKey: openKey } = useVault();

  const moveWithVault = async (task: MovedTask, projectId: Project['id']): Promise<Moved | ServiceFailure> => {
    const found = task.child_task_id ? await getSubtasks(task.id) : undefined;
    if (found?.success === false) return found;
    const parts = found?.subtasks ?? [];
    const files = [task, ...parts].flatMap((one) => one.files).filter(hasVaultData);
    if (files.length === 0) {
      const answer = await changeTask(store, { id: task.id, project_id: projectId });
      return answer.success ? { success: true, hasLogins: false, parts } : answer;
    }
    if (!isUnlocked) return ownRefusal('Unlock your vault before moving a task with credentials.');
    try {
      const { moveLogins } = await loadOnDemand(() => import('./moveLogins.ts'));
      const answer = await moveLogins(store, { task, files, projectId, openKey });
      return answer.success ? { success: true, hasLogins: true, parts } : answer;
    } catch (error) {
      console.error('[Task] It could not be moved:', error instanceof Error ? error.name : error);
      return ownRefusal('Failed to move task with vault');
    }
  };
  return { moveWithVault };
}
