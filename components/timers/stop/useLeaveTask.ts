import { useCallback, useContext } from 'react';
import { callToQuestion } from '#core/desktop/callToQuestion.ts';
import { desktopBridge } from '#core/desktop/desktopBridge.ts';
import { sameId } from '#core/lib/sameId.ts';
import type { Timer } from '#core/records/timer.ts';
import { currentSender, isStillSignedIn } from '#core/session/session.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { toastWarning } from '#ui/toasts/toasts.ts';
import { checkAndPrepareStop } from '../../git/changes/checkAndPrepareStop.ts';
import { taskBranch } from '../../git/taskBranch/taskBranch.ts';
import { addToNote } from '../notes/addToNote.ts';
import { useTimerNote } from '../notes/useTimerNote.ts';
import { ownRunningTimer } from '../ownRunningTimer.ts';
import { taskOfTimer } from '../taskOfTimer.ts';
import { timerSubject } from '../timerSubject.ts';
import { endedTimers } from './endedTimers.ts';
import { useAfterPush } from './useAfterPush.ts';

/** Questions that are open, by their timer. Who ends it once more meanwhile is led there. */
const asked = new Map<Timer['id'], Promise<boolean>>();

/**
 * Deals with what was changed for a timer that has `ended`, by a stop or by the start of another one: commits, pushes and
 * notes it, as the person has set or decides now. Resolves to whether the repositories may go to the branch of the task
 * that runs by then.
 */
export function useLeaveTask(): (ended: Timer) => Promise<boolean> {
  const store = useContext(StoreContext)!;
  const afterPush = useAfterPush();
  const { save: saveNote } = useTimerNote();
  return useCallback(
    (ended) => {
      const ask = async () => {
        const sender = currentSender();
        const next = ownRunningTimer(store.now().timers, ended.company_user_id);
        if (sameId(next?.id, ended.id) || sameId(next?.task_id, ended.task_id)) {
          endedTimers.remove(ended);
          return true; // that work goes on
        }
        if (!desktopBridge()?.gitGetProjectConfig) return true;
        endedTimers.keep(ended);
        const givesWay = Boolean(next?.task_id) && sameId(next?.project_id, ended.project_id);
        const task = taskOfTimer(ended, store.now().tasks);
        const mayMove = await checkAndPrepareStop(task, {
          ...afterPush(task.id),
          projectId: ended.project_id,
          addToNotes: (message) => addToNote(ended, message),
          branch: task.id && task.title ? taskBranch(task) : undefined,
          ...(next && { texts: textsOf(ended, givesWay) }),
          ...(givesWay && { before: 'switch' }),
        });
        if (!isStillSignedIn(sender)) return false; // they are asked again when they are back
        endedTimers.remove(ended);
        void saveNote(ended); // with the message of what was committed
        if (mayMove || !givesWay) return true;
        toastWarning(
          `Your timer runs, but the repositories stay on their branch, with your changes from ${nameOf(ended)}.`,
        );
        return false;
      };
      const earlier = asked.get(ended.id);
      if (earlier) callToQuestion();
      const answer = earlier ?? ask().finally(() => asked.delete(ended.id));
      asked.set(ended.id, answer);
      return answer;
    },
    [store, afterPush, saveNote],
  );
}

const nameOf = (timer: Timer) => `"${timerSubject(timer) ?? 'another timer'}"`;

const textsOf = (ended: Timer, givesWay: boolean) => ({
  title: 'Commit Changes from Previous Task?',
  description: `Your new timer runs. You have uncommitted changes from ${nameOf(ended)}. ${givesWay ? 'Commit them before switching to the branch of the new task.' : 'Would you like to commit them?'}`,
});
