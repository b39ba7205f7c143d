/*
 * Loads a task's sub-tasks from the server and puts them into the store's list, together with
 * their people. Rows of this parent that the store held before are replaced, except those that
 * exist only on this side. The caller starts the load and gets a flag for showing that it runs; a
 * failure leaves the store untouched and shows a message.
 */
import { useContext, useState } from 'react';
import { sameId } from '#core/lib/sameId.ts';
import type { Task } from '#core/records/task.ts';
import { getSubtasks } from '#core/services/tasks.ts';
import { addMissing } from '#core/store/lists.ts';
import type { ListedTask } from '#core/store/state.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { taskEdits } from '#core/tasks/taskEdits.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';

/**
 * Gives 0 for equal times, and as sorting is stable, such rows keep the order of the answer.
 */
const byNewest = (a: Task, b: Task) => (a.created_at === b.created_at ? 0 : a.created_at < b.created_at ? 1 : -1);

/** Brings the sub-tasks of a task into the list in view, in place of those that were there. */
export function useListedSubtasks(taskId: Task['id']) {
  const { batch, setItemFn } = useContext(StoreContext)!;
  const [isLoading, setIsLoading] = useState(false);

  const load = async () => {
    setIsLoading(true);
    // Begun before the request goes out, so that edits made while it runs can be laid over the
    // rows of the answer, which may be older.
    const withLater = taskEdits.beginLoad();
    const answer = await getSubtasks(taskId);
    setIsLoading(false);
    if (!answer.success) return toastFailure(answer, "The sub-tasks couldn't be loaded. Try again in a moment.");
    const subtasks = answer.subtasks.map((task) => withLater(task.id, task));
    const { task_users: people } = answer;
    const isOutdated = (task: ListedTask) => sameId(task.parent_task_id, taskId) && !task._optimistic && !task._error; // those are only here
    batch(() => {
      // Collects the tasks whose people are to be replaced: first the loaded ones, then the
      // outdated ones that the next step finds. The tasks must therefore be changed before the
      // people.
      const gone = new Set(subtasks.map(({ id }) => id));
      setItemFn('tasks', (tasks) => {
        for (const task of tasks) if (isOutdated(task)) gone.add(task.id);
        return addMissing(
          tasks.filter((task) => !isOutdated(task)),
          subtasks.toSorted(byNewest),
        );
      });
      // An answer without people leaves those in the store as they are. Otherwise the old rows go
      // first, so nobody is listed twice.
      if (people) setItemFn('taskUsers', (rows) => [...rows.filter(({ task_id }) => !gone.has(task_id)), ...people]);
    });
  };
  return { isLoading, load };
}
