import { useState } from 'react';
import { useOverBudgetGuard } from '#core/contracts/useOverBudgetGuard.ts';
import { sameId } from '#core/lib/sameId.ts';
import type { Task } from '#core/records/task.ts';
import type { Timer } from '#core/records/timer.ts';
import { useAppContext, useSelect } from '#core/store/useAppContext.ts';
import { checkoutTaskBranchAfterStart } from '../git/checkoutTaskBranchAfterStart.ts';
import { confirmTaskBranch } from '../git/confirmTaskBranch.ts';
import { useTimerCommit } from '../git/useTimerCommit.ts';
import { isSettled } from './isSettled.ts';
import { ownTimersOfToday } from './ownTimersOfToday.ts';
import { useBeginTask } from './useBeginTask.ts';
import { useStopTimer } from './useStopTimer.ts';
import { useTimerActions } from './useTimerActions.ts';

/** What a timer on a task needs to know of it. */
export type TimedTask = Pick<Task, 'id' | 'title' | 'project_id' | 'project_contract_id' | 'status'>;

/** The person's own timer on a task: whether it runs, and what starts, resumes and stops it. */
export function useTaskTimer(task: TimedTask) {
  const { getCurrentContext } = useAppContext();
  const actions = useTimerActions();
  const stop = useStopTimer();
  const begin = useBeginTask();
  const checkOverBudget = useOverBudgetGuard();
  const { checkAndPrepareStop } = useTimerCommit();
  const [isBusy, setIsBusy] = useState(false);
  const me = useSelect('userData', (userData) => userData?.companyUser.id);

  const isMineOnIt = (timer: Timer) => sameId(timer.task_id, task.id) && sameId(timer.company_user_id, me);
  const isRunningOnIt = (timer: Timer) => timer.status === 'running' && isMineOnIt(timer);
  const isRunning = useSelect('timers', (timers) => timers.some(isRunningOnIt));

  /** From the click on, so that the second one of a double click finds it busy. */
  const whileBusy = async (run: () => Promise<unknown>) => {
    setIsBusy(true);
    try {
      await run();
    } finally {
      setIsBusy(false);
    }
  };

  return {
    isRunning,
    isBusy,
    /** Goes on with the timer of today, else begins a new one. */
    play: () =>
      whileBusy(async () => {
        const timers = (await getCurrentContext('timers')).filter(isMineOnIt);
        const timer = ownTimersOfToday(timers, me).find((one) => !isSettled(one));
        const { id: task_id, project_id } = task;
        if (!(await checkOverBudget({ timer, projectId: project_id, task }))) return;
        const branch = await confirmTaskBranch(task);
        if (!branch) return;
        const running = await (timer ? actions.resume(timer) : actions.start({ project_id, task_id }));
        if (!running) return;
        void begin(running);
        void checkoutTaskBranchAfterStart(branch, task, checkAndPrepareStop);
      }),
    stop: () =>
      whileBusy(async () => {
        const timer = (await getCurrentContext('timers')).find(isRunningOnIt);
        if (timer) await stop(timer, { isOnBranch: true });
      }),
  };
}
