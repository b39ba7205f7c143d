import type { Task } from '../records/task.ts';
import type { Contents } from '../store/createContents.ts';
import { findById } from '../store/findById.ts';

/** What is there of a task without asking the server: the record of the open one, else that of a list. */
export function findKnownTask({ now }: Pick<Contents, 'now'>, id: Task['id'] | null | undefined): Task | undefined {
  const { openTasks, tasks, waitingTasks, finishedTasks, todayTasks } = now();
  return [openTasks, tasks, waitingTasks, finishedTasks, todayTasks].map((list) => findById(list, id)).find(Boolean);
}
