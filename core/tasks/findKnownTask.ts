import { sameId } from '../lib/sameId.ts';
import type { Task } from '../records/task.ts';
import type { Contents } from '../store/createContents.ts';

/** What is there of a task without asking the server: the record of the open one, else that of a list. */
export function findKnownTask({ now }: Pick<Contents, 'now'>, id: Task['id'] | null | undefined): Task | undefined {
  const { openTasks, tasks, waitingTasks, todayTasks } = now();
  const isIt = (task: Task) => sameId(task.id, id);
  return openTasks.find(isIt) ?? tasks.find(isIt) ?? waitingTasks.find(isIt) ?? todayTasks.find(isIt);
}
