import type { Task, TaskFile } from '#core/records/task.ts';

/** Whether logins or notes are kept with a file, in the vault of its project. */
export function hasVaultData({ has_vault_data, vault_logins }: Pick<TaskFile, 'has_vault_data' | 'vault_logins'>) {
  return Boolean(has_vault_data) || readList(vault_logins).length > 0;
}

/** Whether a task, or a sub-task that moves along, may have such files: it cannot simply get another project. */
export const mayHaveVaultData = ({ files, child_task_id }: Pick<Task, 'files' | 'child_task_id'>) =>
  child_task_id || files.some(hasVaultData);

function readList(list: TaskFile['vault_logins']): readonly unknown[] {
  if (typeof list !== 'string') return list ?? [];
  try {
    const read: unknown = JSON.parse(list);
    return Array.isArray(read) ? read : [];
  } catch {
    return [];
  }
}
