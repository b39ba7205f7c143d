import { withFewAtOnce } from '#core/lib/withFewAtOnce.ts';
import { within } from '#core/lib/within.ts';
import type { Task, TaskFile } from '#core/records/task.ts';
import { getSubtasks, getTaskQuick } from '#core/services/tasks.ts';
import { getPersonalEntries } from '#core/services/vault.ts';
import { storedKeys } from '#core/vault/storedKeys.ts';
import { hasVaultData } from '../move/hasVaultData.ts';

const PATIENCE_MS = 3000;

async function hasLogins(taskId: Task['id'], fileId?: TaskFile['id']): Promise<boolean> {
  const answer = await getTaskQuick(taskId);
  if (!answer.success) return false;
  const { task } = answer;
  const parts = task.child_task_id && fileId === undefined ? await getSubtasks(taskId) : undefined;
  const files = [task, ...(parts?.success ? parts.subtasks : [])]
    .flatMap((one) => one.files)
    .filter(({ id }) => fileId === undefined || id === fileId);
  let areThere = files.some(hasVaultData);
  await withFewAtOnce(files, async (file) => {
    if (!areThere && (await hasOwnEntries(file))) areThere = true;
  });
  return areThere;
}

/** The server marks files only for what is shared. */
async function hasOwnEntries({ id }: Pick<TaskFile, 'id'>): Promise<boolean> {
  if (!storedKeys.read()) return false; // the person has no vault
  const answer = await getPersonalEntries({ id, resource_type: 'file' });
  return answer.success && answer.personal_logins.length + answer.personal_notes.length > 0;
}

/**
 * For the question before a task is deleted with its sub-tasks, or one of its files: says that logins go, too. Where nobody
 * knows of any in time, nothing.
 */
export async function warnOfLogins(taskId: Task['id'], fileId?: TaskFile['id']): Promise<string | undefined> {
  const areThere = await within(PATIENCE_MS, hasLogins(taskId, fileId));
  const place = fileId === undefined ? 'its files' : 'it';
  return areThere ? `The logins that are kept with ${place} go, too.` : undefined;
}
