import { useCallback, useContext } from 'react';
import type { Timer } from '#core/records/timer.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { changeTask } from '#core/tasks/changeTask.ts';

/**
 * For a timer that was just started: work on a task that nobody had begun sets it to "in-progress". The timer knows its
 * task's status, so this holds for tasks that no list has loaded as well.
 */
export function useBeginTask() {
  const store = useContext(StoreContext)!;
  return useCallback(
    async ({ task_id, task_status }: Pick<Timer, 'task_id' | 'task_status'>): Promise<void> => {
      if (task_id && (task_status === 'open' || task_status === '')) {
        await changeTask(store, { id: task_id, status: 'in-progress' });
      }
    },
    [store],
  );
}
