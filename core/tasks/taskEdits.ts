import type { Task } from '../records/task.ts';
import { registerPersonalState } from '../session/personalState.ts';

/** Fields as the record will have them. */
export type TaskEdit = Readonly<Partial<Task>>;

const NONE: readonly TaskEdit[] = [];

/** Task id to its edits, the oldest first. */
const edits = new Map<Task['id'], readonly TaskEdit[]>();
const listeners = new Set<() => void>();

function write(taskId: Task['id'], next: readonly TaskEdit[]): void {
  if (next.length > 0) edits.set(taskId, next);
  else edits.delete(taskId);
  for (const listener of listeners) listener();
}

registerPersonalState(() => {
  for (const taskId of edits.keys()) write(taskId, NONE);
});

/**
 * What the person has changed of tasks and the server has not answered for yet. It lies over the records instead of in
 * them, so that neither a live event nor another answer undoes it on the screen.
 */
export const taskEdits = {
  subscribe(listener: () => void): () => void {
    listeners.add(listener);
    return () => void listeners.delete(listener);
  },
  /** The same list until one of them changes. */
  on: (taskId: Task['id']) => edits.get(taskId) ?? NONE,
  /** Returns what takes it away again. */
  lay(taskId: Task['id'], edit: TaskEdit): () => void {
    write(taskId, [...taskEdits.on(taskId), edit]);
    return () =>
      write(
        taskId,
        taskEdits.on(taskId).filter((one) => one !== edit),
      );
  },
};
