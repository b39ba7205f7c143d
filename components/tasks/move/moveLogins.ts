import { isUnanswered } from '#core/api/isUnanswered.ts';
import { ownRefusal } from '#core/api/ownRefusal.ts';
import { sameId } from '#core/lib/sameId.ts';
import type { Project } from '#core/records/project.ts';
import type { ServiceResult } from '#core/records/result.ts';
import type { Task, TaskFile } from '#core/records/task.ts';
import { getTaskQuick, moveTaskWithVault } from '#core/services/tasks.ts';
import type { AppStore } from '#core/store/createAppStore.ts';
import { confirmedFields } from '#core/tasks/changeTask.ts';
import { patchTask, moveSubtasksAlong } from '#core/tasks/patchTask.ts';
import type { Vault } from '#core/vault/useVault.ts';
import { dropEntries, keepEntries, saveEntries } from './followingEntries.ts';
import { NotMovable, sealForProject } from './sealForProject.ts';

interface Move {
  readonly task: Pick<Task, 'id' | 'project_id'>;
  /** Those of the task and its sub-tasks that logins or notes are kept with. */
  readonly files: readonly TaskFile[];
  readonly projectId: Project['id'];
  readonly openKey: Vault['getProjectVaultKey'];
}

/** Moves a task with what is kept with its files. Nothing is sent before all of it is sealed for the new project. */
export async function moveLogins(
  store: AppStore,
  { task, files, projectId, openKey }: Move,
): Promise<ServiceResult<object>> {
  const { id } = task;
  if (!(await saveEntries(id))) return ownRefusal('Its encrypted notes have not arrived from its last move yet.');
  let sealed: Awaited<ReturnType<typeof sealForProject>>;
  try {
    sealed = await sealForProject({ files, from: task.project_id, to: projectId, openKey });
  } catch (error) {
    if (error instanceof NotMovable) return ownRefusal(error.message);
    throw error;
  }

  keepEntries(id, { projectId, entries: sealed.following });
  const answer = await moveTaskWithVault(id, projectId, sealed.updates);
  if (!answer.success && !isUnanswered(answer)) {
    if (!answer.signedOut) dropEntries(id);
    return answer;
  }
  void saveEntries(id);
  const now = await getTaskQuick(id); // which also tells whether a lost answer was a good one
  const hasMoved = answer.success || (now.success && sameId(now.task.project_id, projectId));
  if (!hasMoved) return answer;
  const fields = { project_id: projectId };
  patchTask(store, id, now.success ? confirmedFields(fields, now.task) : fields);
  moveSubtasksAlong(store, new Map([[id, fields]]));
  return { success: true };
}
