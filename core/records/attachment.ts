import type { TaskFile } from './task.ts';

/**
 * A file or link that is sent with a task, a project or a ticket: there already, or uploaded just now. `filename`,
 * `file_path` or both say where it is.
 */
export interface Attachment extends Partial<Omit<TaskFile, 'name' | 'type'>>, Pick<TaskFile, 'name' | 'type'> {
  readonly thumbnail_path?: string | null;
  /** Stands for the id until the file is saved. */
  readonly token?: string;
}
