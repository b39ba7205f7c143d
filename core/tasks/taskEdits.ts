import type { Task } from '../records/task.ts';
import { Edits } from '../store/edits.ts';

/** Fields as the record will have them. */
export type TaskEdit = Readonly<Partial<Task>>;

/** What the person has changed of tasks and the server has not answered for yet. */
export const taskEdits = new Edits<Task>('task');
