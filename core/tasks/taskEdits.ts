import type { Task } from '../records/task.ts';
import { registerPersonalState } from '../session/personalState.ts';

/** Fields as the record will have them. */
export type TaskEdit = Readonly<Partial<Task>>;

const NONE: readonly TaskEdit[] = [];

/** Task id to its edits, the oldest first. */
const edits = new Map<Task['id'], readonly TaskEdit[]>();
const listeners = new Set<() => void>();
let version = 0;

function change(taskIds: readonly Task['id'][], next: (before: readonly TaskEdit[]) => readonly TaskEdit[]): void {
  for (const taskId of taskIds) {
    const left = next(taskEdits.on(taskId));
    if (left.length > 0) edits.set(taskId, left);
    else edits.delete(taskId);
  }
  version++;
  for (const listener of listeners) listener();
}

registerPersonalState(() => change([...edits.keys()], () => NONE));

/**
 * What the person has changed of tasks and the server has not answered for yet. It lies over the records instead of in
 * them, so that neither a live event nor another answer undoes it on the screen.
 */
export const taskEdits = {
  subscribe(listener: () => void): () => void {
    listeners.add(listener);
    return () => void listeners.delete(listener);
  },
  /** Another number after each change, whichever task it is about. */
  version: () => version,
  /** The same list until one of them changes. */
  on: (taskId: Task['id']) => edits.get(taskId) ?? NONE,
  /** Lays it over one task or many. Returns what takes it away again. */
  lay(tasks: Task['id'] | readonly Task['id'][], edit: TaskEdit): () => void {
    const taskIds = [tasks].flat();
    change(taskIds, (before) => [...before, edit]);
    return () => change(taskIds, (before) => before.filter((one) => one !== edit));
  },
};
