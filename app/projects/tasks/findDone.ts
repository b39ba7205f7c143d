import { assignedAmong, peopleOn } from '#components/tasks/people/taskPeople.ts';
import type { TaskUser } from '#core/records/task.ts';
import type { ListedTask } from '#core/store/state.ts';
import { fitsFilters } from '#core/tasks/fitsFilters.ts';
import type { TaskFilters } from '#core/tasks/taskFilters.ts';

/** Finished tasks come all at once, so they are filtered here. Those that fit bring their sub-tasks along. */
export function findDone(
  tasks: readonly ListedTask[],
  { search, tag, user }: Pick<TaskFilters, 'search' | 'tag' | 'user'>,
  taskUsers: readonly TaskUser[],
): readonly ListedTask[] {
  const filters = { search, tag, people: user ? [user] : [] };
  const fitting = tasks.filter((task) =>
    fitsFilters(task, { people: assignedAmong(peopleOn(task.id, taskUsers)) }, filters),
  );
  const ids = new Set(fitting.map(({ id }) => id));
  return tasks.filter(({ id, parent_task_id }) => ids.has(parent_task_id || id));
}
