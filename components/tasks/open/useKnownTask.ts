import { sameId } from '#core/lib/sameId.ts';
import type { Task } from '#core/records/task.ts';
import { useSelect } from '#core/store/useAppContext.ts';

/** What is there of a task without asking the server: the record of the open one, else that of the list in view. */
export function useKnownTask(id: Task['id'] | undefined): Task | undefined {
  const isIt = (task: Task) => sameId(task.id, id);
  const open = useSelect('openTasks', (tasks) => tasks.find(isIt));
  const listed = useSelect('tasks', (tasks) => tasks.find(isIt));
  return open ?? listed;
}
