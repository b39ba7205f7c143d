import type { TaskFile } from '#core/records/task.ts';
import type { TaskRow } from '../demo/tasks.ts';
import type { Records } from '../records.ts';
import { nextId } from '../rows.ts';

type SentFile = Partial<TaskFile> & { readonly thumbnail_path?: TaskFile['thumbnail'] };

/** A task's files from the whole list as it was sent: those that it had stay as they are. */
export function taskFiles(sent: readonly SentFile[], task: TaskRow, records: Records): TaskFile[] {
  let id = nextFileId(records);
  return sent.flatMap((file) => {
    const { name = '', file_path, type = '', preview = null, description = null } = file;
    const thumbnail = file.thumbnail_path ?? file.thumbnail ?? null;
    const known = task.files.find((other) => other.id === file.id || other.file_path === file_path);
    if (known || !file_path) return known ?? [];
    return {
      id: id++,
      name,
      filename: file_path,
      file_path,
      thumbnail,
      type,
      preview,
      description,
      instructions: description,
    };
  });
}

/** Files of tasks and of projects are numbered together: requests name them by their id alone. */
const nextFileId = ({ tasks, projectResources }: Records) =>
  nextId([...tasks.flatMap((task) => task.files), ...projectResources]);
