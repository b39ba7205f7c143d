import type { Attachment } from '#core/records/attachment.ts';
import type { TaskFile } from '#core/records/task.ts';
import type { Records } from '../../records.ts';
import { nextId } from '../../rows.ts';
import type { ResourceVaultRow } from '../vault/vaultRecords.ts';
import type { TaskRow } from './taskRecords.ts';

/** A task's files from the whole list as it was sent: those that it had stay as they are. */
export function taskFiles(sent: readonly Partial<Attachment>[], task: TaskRow, records: Records): TaskFile[] {
  let id = nextFileId(records);
  return sent.flatMap((file) => {
    const path = file.file_path || file.filename;
    const known = task.files.find((other) => other.id === file.id || other.file_path === path);
    if (known || !path) return known ?? [];
    return {
      id: id++,
      name: file.name ?? '',
      filename: path,
      file_path: path,
      thumbnail: file.thumbnail_path ?? file.thumbnail ?? null,
      type: file.type ?? '',
      preview: file.preview ?? null,
      description: file.description ?? null,
      instructions: file.description ?? null,
    };
  });
}

/** What is kept with a task's files in the vault of its project. */
export const vaultsOf = ({ files, project_id }: TaskRow, { resourceVaults }: Records): ResourceVaultRow[] =>
  files.length === 0
    ? []
    : resourceVaults.filter(
        (row) =>
          row.resource_type === 'file' &&
          row.project_id === project_id &&
          row.vault_logins.length + row.vault_notes.length > 0 &&
          files.some(({ id }) => id === row.resource_id),
      );

/**
 * Files of tasks and of projects are numbered together: requests name them by their id alone. A removed file's number is
 * not given again while logins are kept with it.
 */
export const nextFileId = ({ tasks, projectResources, resourceVaults, personalEntries }: Records) =>
  nextId([
    ...tasks.flatMap((task) => task.files),
    ...projectResources,
    ...[...resourceVaults, ...personalEntries].map(({ resource_id }) => ({ id: resource_id })),
  ]);
