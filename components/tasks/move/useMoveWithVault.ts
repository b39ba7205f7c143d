import { useContext } from 'react';
import { isUnanswered } from '#core/api/createOnce.ts';
import { loadOnDemand } from '#core/lib/loadOnDemand.ts';
import { sameId } from '#core/lib/sameId.ts';
import type { Project } from '#core/records/project.ts';
import type { ServiceFailure } from '#core/records/result.ts';
import type { Task } from '#core/records/task.ts';
import { getSubtasks, getTaskQuick, moveTaskWithVault } from '#core/services/tasks.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { changeTask } from '#core/tasks/changeTask.ts';
import { layOverTask } from '#core/tasks/layOverTask.ts';
import { useVault } from '#core/vault/useVault.ts';
import { hasVaultData } from './hasVaultData.ts';

type MovedTask = Pick<Task, 'id' | 'project_id' | 'files' | 'child_task_id'>;
export type MoveAnswer = { readonly success: true; readonly hasLogins: boolean } | ServiceFailure;

const refusal = (message: string): ServiceFailure => ({ success: false, message });

/**
 * Moves a task to another project with the logins and notes of its files, and with those of its sub-tasks. They are sealed
 * for the people of that project before anything is sent: what does not open stops the move, as a locked vault does.
 */
export function useMoveWithVault() {
  const store = useContext(StoreContext)!;
  const { isUnlocked, getProjectVaultKey } = useVault();

  const moveWithVault = async (task: MovedTask, projectId: Project['id']): Promise<MoveAnswer> => {
    const { id, project_id } = task;
    const parts = task.child_task_id ? await getSubtasks(id) : undefined;
    if (parts?.success === false) return parts;
    const files = [task, ...(parts?.subtasks ?? [])].flatMap((one) => one.files).filter(hasVaultData);
    if (files.length === 0) {
      const answer = await changeTask(store, { id, project_id: projectId });
      return answer.success ? { success: true, hasLogins: false } : answer;
    }
    if (!isUnlocked) return refusal('Unlock your vault before moving a task with credentials.');

    const [{ sealForProject, NotMovable }, { keepEntries, saveEntries }] = await loadOnDemand(() =>
      Promise.all([import('./sealForProject.ts'), import('./followingEntries.ts')]),
    );
    if (!(await saveEntries(id))) return refusal('Its encrypted notes have not arrived from its last move yet.');
    let sealed: Awaited<ReturnType<typeof sealForProject>>;
    try {
      sealed = await sealForProject({ files, from: project_id, to: projectId, openKey: getProjectVaultKey });
    } catch (error) {
      if (error instanceof NotMovable) return refusal(error.message);
      throw error;
    }

    const answer = await moveTaskWithVault(id, projectId, sealed.updates);
    if (!answer.success && !isUnanswered(answer)) return answer;
    const now = await getTaskQuick(id); // an answer may be lost
    const hasMoved = answer.success || (now.success && sameId(now.task.project_id, projectId));
    if (!hasMoved) return answer;
    layOverTask(store, id, now.success ? fieldsOfProject(now.task) : { project_id: projectId });
    keepEntries(id, sealed.following);
    void saveEntries(id);
    return { success: true, hasLogins: true };
  };
  return { moveWithVault };
}

/** What changes of a task with its project. */
const fieldsOfProject = ({
  project_id,
  owner_company_id,
  client_company_id,
  project_contract_id,
  tags,
}: Task): Partial<Task> => ({ project_id, owner_company_id, client_company_id, project_contract_id, tags });
