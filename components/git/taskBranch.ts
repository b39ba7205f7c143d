import type { Task } from '#core/records/task.ts';

/** The branch that a task's work is done on: the one that the person has chosen on this machine, else one named after the task. */
export function taskBranch({ id }: Pick<Task, 'id' | 'title'>): string {
  return `task-${id.slice(0, 8)}`;
}
