import type { Timer } from '#core/records/timer.ts';
import { useOverBudgetGuard } from '../../contracts/useOverBudgetGuard.ts';
import { useTimerNote } from '../notes/useTimerNote.ts';
import { useBeginTask } from '../start/useBeginTask.ts';
import { useStopAtOnce } from '../stop/useStopAtOnce.ts';
import { TimerButton } from '../TimerButton.tsx';
import { timerSubject } from '../timerSubject.ts';
import { useTimerActions } from '../useTimerActions.ts';

/** Resumes and stops a timer, with what is typed into its note. */
export function TimerControl({ timer }: { readonly timer: Timer }) {
  const { resume } = useTimerActions();
  const stop = useStopAtOnce();
  const beginTask = useBeginTask();
  const checkOverBudget = useOverBudgetGuard();
  const { carry } = useTimerNote();
  const isRunning = timer.status === 'running';

  const press = async () => {
    if (isRunning) return stop(timer);
    const { project_id: projectId, task_id: taskId } = timer;
    if (!(await checkOverBudget({ timer, projectId, taskId }))) return;
    const resumed = await carry(timer, (changes) => resume(timer, changes));
    if (resumed) void beginTask(resumed);
  };

  return (
    <TimerButton isRunning={isRunning} startLabel="Resume timer" subject={timerSubject(timer)} press={press} isQuiet />
  );
}
