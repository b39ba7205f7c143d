import { sameId } from '#core/lib/sameId.ts';
import type { Task } from '#core/records/task.ts';
import type { Timer } from '#core/records/timer.ts';
import type { GitTask } from '../git/taskBranch/taskBranch.ts';

/** The task that a timer is on: as loaded, else as the timer tells of it. */
export function taskOfTimer(
  { task_id, task_title, project_id }: Pick<Timer, 'task_id' | 'task_title' | 'project_id'>,
  tasks: readonly Task[],
): GitTask {
  return tasks.find(({ id }) => sameId(id, task_id)) ?? { id: task_id ?? '', title: task_title, project_id };
}
