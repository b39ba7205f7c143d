import { Play, Square } from 'lucide-react';
import { useState } from 'react';
import { useOverBudgetGuard } from '#core/contracts/useOverBudgetGuard.ts';
import type { Timer } from '#core/records/timer.ts';
import { Spinner } from '../../forms/Spinner.tsx';
import { useBeginTask } from '../useBeginTask.ts';
import { useStopTimer } from '../useStopTimer.ts';
import { useTimerActions } from '../useTimerActions.ts';
import { useTimerNote } from './useTimerNote.ts';

/** Resumes and stops a timer, with what is typed into its note. */
export function TimerControl({ timer }: { readonly timer: Timer }) {
  const { resume } = useTimerActions();
  const stop = useStopTimer();
  const beginTask = useBeginTask();
  const checkOverBudget = useOverBudgetGuard();
  const { carry } = useTimerNote();
  const [isBusy, setIsBusy] = useState(false);
  const isRunning = timer.status === 'running';

  const press = async () => {
    if (isRunning) return stop(timer);
    const { project_id: projectId, task_id: taskId } = timer;
    if (!(await checkOverBudget({ timer, projectId, taskId }))) return;
    const resumed = await carry(timer, (changes) => resume(timer, changes));
    if (resumed) void beginTask(resumed);
  };

  return (
    // One button throughout: it keeps the focus.
    <button
      type="button"
      className={`tlm-round ${isRunning && !isBusy ? 'is-stop' : 'inset-ring inset-ring-fill-strong'}`}
      aria-label={isRunning ? 'Stop timer' : 'Resume timer'}
      aria-busy={isBusy}
      aria-disabled={isBusy}
      onClick={async ({ detail: clicks }) => {
        if (isBusy || clicks > 1) return; // a double click must not stop what it has just resumed
        setIsBusy(true);
        await press();
        setIsBusy(false);
      }}
    >
      {isBusy ? (
        <Spinner />
      ) : isRunning ? (
        <Square className="tlm-i tlm-i-14 tlm-i-solid" />
      ) : (
        <Play className="tlm-i tlm-i-14 tlm-i-solid" />
      )}
    </button>
  );
}
