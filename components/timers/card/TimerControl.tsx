import { useContext } from 'react';
import type { Timer } from '#core/records/timer.ts';
import type { TimerStart } from '#core/services/timers.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { useOverBudgetGuard } from '../../contracts/useOverBudgetGuard.ts';
import { useTimerNote } from '../notes/useTimerNote.ts';
import { findResumable, type Work } from '../start/findResumable.ts';
import { projectOfTask } from '../start/projectOfTask.ts';
import { useStartWork } from '../start/useStartWork.ts';
import { useStopAtOnce } from '../stop/useStopAtOnce.ts';
import { TimerButton } from '../TimerButton.tsx';
import { timerSubject } from '../timerSubject.ts';

/** Stops a timer, and goes on with its work: with the timer itself, if that can take today's time, else with another one. */
export function TimerControl({ timer }: { readonly timer: Timer }) {
  const store = useContext(StoreContext)!;
  const startWork = useStartWork();
  const stop = useStopAtOnce();
  const checkOverBudget = useOverBudgetGuard();
  const { save: saveNote } = useTimerNote();
  const isRunning = timer.status === 'running';

  const press = async () => {
    if (isRunning) return stop(timer);
    const { task_id, client_id } = timer;
    const project_id = task_id ? await projectOfTask(store, task_id) : timer.project_id;
    const work = { task_id, project_id, client_id };
    const next = findResumable(store.now(), work, timer);
    const on = startOn(work, timer.is_billable);
    const projectId = project_id ?? timer.project_id;
    if (!(await checkOverBudget({ timer: next, projectId, taskId: task_id }))) return;
    if (next?.id === timer.id) return startWork({ timer: next, on });

    void saveNote(timer); // what is being typed there belongs to that day
    store.setItem('isTimerStarting', true); // the drawer shows today
    try {
      await startWork({ timer: next, on });
    } finally {
      store.setItem('isTimerStarting', false);
    }
  };

  return (
    <TimerButton isRunning={isRunning} startLabel="Resume timer" subject={timerSubject(timer)} press={press} isQuiet />
  );
}

/** The server knows the project of a task. What no client was to pay for stays so. */
function startOn({ task_id, project_id, client_id }: Work, isBillable: boolean): TimerStart {
  const is_billable = isBillable ? 1 : 0;
  if (task_id) return { task_id, is_billable };
  return { client_id: client_id ?? '', project_id: project_id ?? '', report_at: '', task_id: '', is_billable };
}
