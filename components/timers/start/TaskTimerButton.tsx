import { useContext } from 'react';
import { sameId } from '#core/lib/sameId.ts';
import type { Task } from '#core/records/task.ts';
import type { Timer } from '#core/records/timer.ts';
import { loadTimers } from '#core/store/loadTimers.ts';
import { StoreContext, useAppContext, useSelect } from '#core/store/useAppContext.ts';
import { useOverBudgetGuard } from '../../contracts/useOverBudgetGuard.ts';
import { checkoutTaskBranchAfterStart } from '../../git/checkout/checkoutTaskBranchAfterStart.ts';
import { confirmTaskBranch } from '../../git/taskBranch/confirmTaskBranch.ts';
import { isSettled } from '../isSettled.ts';
import { ownRunningTimer } from '../ownRunningTimer.ts';
import { ownTimersOfToday } from '../ownTimersOfToday.ts';
import { useStopAtOnce } from '../stop/useStopAtOnce.ts';
import { TimerButton } from '../TimerButton.tsx';
import { useTimerActions } from '../useTimerActions.ts';
import { useBeginTask } from './useBeginTask.ts';
import { useLeaveTask } from './useLeaveTask.ts';

interface TaskTimerButtonProps {
  readonly task: Pick<Task, 'id' | 'title' | 'project_id' | 'project_contract_id' | 'status'>;
  readonly isInLine?: boolean;
  /** What a new timer begins with. */
  readonly notes?: string;
}

/** Starts and stops the person's own timer on a task. */
export function TaskTimerButton({ task, isInLine, notes }: TaskTimerButtonProps) {
  const store = useContext(StoreContext)!;
  const { getCurrentContext } = useAppContext();
  const actions = useTimerActions();
  const stop = useStopAtOnce();
  const leaveTask = useLeaveTask();
  const beginTask = useBeginTask();
  const checkOverBudget = useOverBudgetGuard();
  const me = useSelect('userData', (userData) => userData?.companyUser.id);

  const isMineOnIt = (timer: Timer) => sameId(timer.task_id, task.id) && sameId(timer.company_user_id, me);
  const isRunningOnIt = (timer: Timer) => timer.status === 'running' && isMineOnIt(timer);
  const isRunning = useSelect('timers', (timers) => timers.some(isRunningOnIt));

  const press = async () => {
    // On a page that was just opened, the person's timers may still be on their way.
    if (!isRunning && store.now().isTimersInitialLoading) await loadTimers(store);
    const timers = await getCurrentContext('timers');
    const running = timers.find(isRunningOnIt);
    if (isRunning) return running && stop(running);
    if (running) return; // as they want it: the button didn't show that yet
    // The one of today goes on, if there is one.
    const timer = ownTimersOfToday(timers.filter(isMineOnIt), me).find((one) => !isSettled(one));
    const { id: task_id, project_id } = task;
    if (!(await checkOverBudget({ timer, projectId: project_id, task }))) return;
    const branch = await confirmTaskBranch(task);
    if (!branch) return;
    const previous = ownRunningTimer(timers, me);
    const started = await (timer ? actions.resume(timer) : actions.start({ project_id, task_id, notes }));
    if (!started) return;
    void beginTask(started);
    const changeBranch = async () => {
      if (!previous || (await leaveTask(previous))) await checkoutTaskBranchAfterStart(branch, task);
    };
    void changeBranch();
  };

  return (
    <TimerButton
      isRunning={isRunning}
      startLabel="Start timer"
      subject={task.title}
      press={press}
      isInLine={isInLine}
    />
  );
}
