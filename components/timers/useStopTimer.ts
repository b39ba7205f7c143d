import { useCallback } from 'react';
import { present } from '#core/lib/clock.ts';
import type { Timer } from '#core/records/timer.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { taskBranch } from '../git/taskBranch.ts';
import { checkAndPrepareStop } from '../git/timerCommit.ts';
import { addToNote } from './notes/addToNote.ts';
import { useTimerNote } from './notes/useTimerNote.ts';
import { secondsOn } from './secondsOn.ts';
import { taskOfTimer } from './taskOfTimer.ts';
import { useTimerActions } from './useTimerActions.ts';

interface StopOptions {
  /** The work was surely done on the task's own branch. */
  readonly isOnBranch?: boolean;
}

/** Stops under way. There are several buttons for one timer, and the tray: a second click joins the first. */
const underWay = new Map<Timer['id'], Promise<Timer | undefined>>();

/**
 * Stops a timer as soon as its task's changed files are dealt with. Its time is that of the click, however long the person
 * thinks about the files. What is typed into its note by then is saved along, wherever it is stopped. Resolves to the
 * stopped timer; to nothing when it goes on.
 */
export function useStopTimer() {
  const { getCurrentContext } = useAppContext();
  const { stop } = useTimerActions();
  const { carry, save: saveNote } = useTimerNote();
  return useCallback(
    (timer: Timer, { isOnBranch = false }: StopOptions = {}): Promise<Timer | undefined> => {
      const begin = async () => {
        const duration = Math.round(secondsOn(timer, present()));
        const task = taskOfTimer(timer, await getCurrentContext('tasks'));
        const mayStop = await checkAndPrepareStop(task, {
          projectId: timer.project_id,
          addToNotes: (message) => addToNote(timer, message),
          branch: task.id && task.title ? taskBranch(task) : undefined,
          before: isOnBranch ? 'stop on branch' : 'stop',
        });
        if (!mayStop) {
          void saveNote(timer); // with the message of what was committed
          return undefined;
        }
        return carry(
          timer,
          (changes) => stop(timer, changes),
          ({ status }) => (status === 'running' ? { duration } : {}), // else it was stopped elsewhere, which counts
        );
      };
      const stopping = underWay.get(timer.id) ?? begin().finally(() => underWay.delete(timer.id));
      underWay.set(timer.id, stopping);
      return stopping;
    },
    [getCurrentContext, stop, carry, saveNote],
  );
}
