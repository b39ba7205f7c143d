import type { TaskFile } from '#core/records/task.ts';
import type { TaskFileRow, TaskRow } from '../demo/tasks.ts';
import type { Records } from '../records.ts';
import { nextId } from '../rows.ts';

type SentFile = Partial<TaskFileRow> & { readonly thumbnail_path?: TaskFile['thumbnail'] };

/** A task's files from the whole list as it was sent: those that it had stay as they are. */
export function taskFiles(sent: readonly SentFile[], task: TaskRow, records: Records): TaskFileRow[] {
  let id = nextFileId(records);
  return sent
    .filter((file) => file.file_path)
    .map(
      (file) =>
        task.files.find((known) => known.id === file.id) ?? {
          id: id++,
          name: file.name ?? '',
          file_path: file.file_path!,
          thumbnail: file.thumbnail_path ?? file.thumbnail ?? null,
          type: file.type ?? '',
          preview: file.preview ?? null,
          description: null,
        },
    );
}

/** Files of tasks and of projects are numbered together: requests name them by their id alone. */
const nextFileId = ({ tasks, projectResources }: Records) =>
  nextId([...tasks.flatMap((task) => task.files), ...projectResources]);
