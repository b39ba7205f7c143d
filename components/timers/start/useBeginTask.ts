import { useCallback } from 'react';
import type { Timer } from '#core/records/timer.ts';
import { updateTask } from '#core/services/tasks.ts';
import { changeRow } from '#core/store/lists.ts';
import { useAppContext } from '#core/store/useAppContext.ts';

/**
 * For a timer that was just started: work on a task that nobody had begun sets it to "in-progress". The timer knows its
 * task's status, so this holds for tasks that no list has loaded as well.
 */
export function useBeginTask() {
  const { setItemFn } = useAppContext();
  return useCallback(
    async ({ task_id, task_status }: Pick<Timer, 'task_id' | 'task_status'>): Promise<void> => {
      if (!task_id || (task_status !== 'open' && task_status !== '')) return;
      const answer = await updateTask({ id: task_id, status: 'in-progress' });
      if (!answer.success) return;
      const { status, changed_status_by, changed_status_at } = answer.task;
      setItemFn('tasks', (tasks) =>
        changeRow(tasks, task_id, () => ({ status, changed_status_by, changed_status_at })),
      );
    },
    [setItemFn],
  );
}
