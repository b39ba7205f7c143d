/*
 * Draws the button that starts or stops a person's own timer on one task. Its look follows the
 * store, while a press reads the timers afresh, since they may have changed after the last
 * drawing. A start first looks for a timer to resume, then passes the checks on budget and branch,
 * and only then goes to useStartWork.
 */
import { useContext } from 'react';
import { sameId } from '#core/lib/sameId.ts';
import type { Task } from '#core/records/task.ts';
import type { Timer } from '#core/records/timer.ts';
import { loadTimers } from '#core/store/loadTimers.ts';
import { StoreContext, useAppContext, useSelect } from '#core/store/useAppContext.ts';
import { useOverBudgetGuard } from '../../contracts/useOverBudgetGuard.ts';
import { confirmTaskBranch } from '../../git/taskBranch/confirmTaskBranch.ts';
import { useStopAtOnce } from '../stop/useStopAtOnce.ts';
import { TimerButton } from '../TimerButton.tsx';
import { findResumable } from './findResumable.ts';
import { useStartWork } from './useStartWork.ts';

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
  const startWork = useStartWork();
  const stop = useStopAtOnce();
  const checkOverBudget = useOverBudgetGuard();
  const me = useSelect('userData', (userData) => userData?.companyUser.id);

  const isRunningOnIt = (timer: Timer) =>
    timer.status === 'running' && sameId(timer.task_id, task.id) && sameId(timer.company_user_id, me);
  const isRunning = useSelect('timers', (timers) => timers.some(isRunningOnIt));

  const press = async () => {
    // On a page that was just opened, the person's timers may still be on their way.
    if (!isRunning && store.now().isTimersInitialLoading) await loadTimers(store);
    const timers = await getCurrentContext('timers');
    const running = timers.find(isRunningOnIt);
    // What the button showed decides: a press on Stop never starts a timer, even when the running
    // one has ended meanwhile.
    if (isRunning) return running && stop(running);
    if (running) return; // as they want it: the button didn't show that yet
    const { id: task_id, project_id } = task;
    // Undefined where no timer of today fits; then a new one starts with what `on` holds.
    const timer = findResumable(store.now(), { task_id, project_id });
    if (!(await checkOverBudget({ timer, projectId: project_id, task }))) return;
    // Settled before the start, so that whoever backs out here has no timer running.
    const branch = await confirmTaskBranch(task);
    if (!branch) return;
    await startWork({ timer, on: { project_id, task_id, notes }, branchOf: () => branch });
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
