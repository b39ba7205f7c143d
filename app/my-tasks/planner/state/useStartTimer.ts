import { useCallback } from 'react';
import { useOverBudgetGuard } from '#components/contracts/useOverBudgetGuard.ts';
import { useStartWork } from '#components/timers/start/useStartWork.ts';
import type { TimerRequest } from '../schedule/timerRequest.ts';

/** Starts a timer for what is planned, unless its budget is used up and the person leaves it at that. */
export function useStartTimer() {
  const checkOverBudget = useOverBudgetGuard();
  const startWork = useStartWork();
  return useCallback(
    async ({ taskId, projectId, title }: Omit<TimerRequest, 'duration'>): Promise<void> => {
      if (!(await checkOverBudget({ projectId, taskId }))) return;
      await startWork({ on: { project_id: projectId ?? '', task_id: taskId ?? '', notes: title } });
    },
    [checkOverBudget, startWork],
  );
}
