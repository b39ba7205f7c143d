import { useCallback } from 'react';
import { useOverBudgetGuard } from '#components/contracts/useOverBudgetGuard.ts';
import { useBeginTask } from '#components/timers/start/useBeginTask.ts';
import { useTimerActions } from '#components/timers/useTimerActions.ts';
import type { TimerRequest } from '../schedule/timerRequest.ts';

/** Starts a timer for what is planned, unless its budget is used up and the person leaves it at that. */
export function useStartTimer() {
  const checkOverBudget = useOverBudgetGuard();
  const { start } = useTimerActions();
  const beginTask = useBeginTask();
  return useCallback(
    async ({ taskId, projectId, title }: Omit<TimerRequest, 'duration'>): Promise<void> => {
      if (!(await checkOverBudget({ projectId, taskId }))) return;
      const timer = await start({ project_id: projectId ?? '', task_id: taskId ?? '', notes: title });
      if (timer) await beginTask(timer);
    },
    [checkOverBudget, start, beginTask],
  );
}
