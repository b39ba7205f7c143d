/*
 * Looks up the timer's task in the store, sets it to in-progress on the server if nobody has begun
 * it, and puts the answer into the task list. A failed update leaves the list as it was and is not
 * told.
 */
import { useCallback } from 'react';
import { sameId } from '#core/lib/sameId.ts';
import type { Timer } from '#core/records/timer.ts';
import { updateTask } from '#core/services/tasks.ts';
import { changeRow } from '#core/store/lists.ts';
import { useAppContext } from '#core/store/useAppContext.ts';

/** For a timer that was just started: work on a task that nobody had begun begins it. */
export function useBeginTask() {
  const { getCurrentContext, setItemFn } = useAppContext();
  return useCallback(
    async ({ task_id, task_status }: Pick<Timer, 'task_id' | 'task_status'>): Promise<void> => {
      const task = (await getCurrentContext('tasks')).find(({ id }) => sameId(id, task_id));
      // The status that came with the timer goes before that of the list. An empty one counts as
      // not begun, and `??` keeps it.
      if (!task || !['open', ''].includes(task_status ?? task.status)) return;
      const answer = await updateTask({ id: task.id, status: 'in-progress' });
      if (!answer.success) return;
      const { status, changed_status_by, changed_status_at } = answer.task;
      setItemFn('tasks', (tasks) =>
        changeRow(tasks, task.id, () => ({ status, changed_status_by, changed_status_at })),
      );
    },
    [getCurrentContext, setItemFn],
  );
}
