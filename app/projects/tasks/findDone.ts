import { assignedAmong, peopleOn } from '#components/tasks/people/taskPeople.ts';
import { foldText } from '#core/lib/foldText.ts';
import { sameId } from '#core/lib/sameId.ts';
import type { TaskUser } from '#core/records/task.ts';
import type { ListedTask } from '#core/store/state.ts';
import type { TaskFilters } from '#core/tasks/taskFilters.ts';

/** Finished tasks come all at once, so they are filtered here. Those that fit bring their sub-tasks along. */
export function findDone(
  tasks: readonly ListedTask[],
  { search, tag, user }: Pick<TaskFilters, 'search' | 'tag' | 'user'>,
  taskUsers: readonly TaskUser[],
): readonly ListedTask[] {
  const sought = foldText(search);
  const fitting = tasks.filter(
    (task) =>
      foldText(task.title).includes(sought) &&
      (tag === 'all' || task.tags.some(({ id }) => sameId(id, tag))) &&
      (!user || assignedAmong(peopleOn(task.id, taskUsers)).some((id) => sameId(id, user))),
  );
  const ids = new Set(fitting.map(({ id }) => id));
  return tasks.filter(({ id, parent_task_id }) => ids.has(parent_task_id || id));
}
