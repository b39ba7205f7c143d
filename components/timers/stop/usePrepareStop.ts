import { useCallback, useContext } from 'react';
import { callToQuestion } from '#core/desktop/callToQuestion.ts';
import { sameId } from '#core/lib/sameId.ts';
import type { Task } from '#core/records/task.ts';
import type { Timer } from '#core/records/timer.ts';
import { updateTask } from '#core/services/tasks.ts';
import { currentSender, isStillSignedIn } from '#core/session/session.ts';
import type { AppStore } from '#core/store/createAppStore.ts';
import { StoreContext, useAppContext } from '#core/store/useAppContext.ts';
import { patchTask } from '#core/tasks/patchTask.ts';
import { isRunOver } from '#core/timers/isRunOver.ts';
import { lastStart } from '#core/timers/lastStart.ts';
import { type ChangesQuestion, checkAndPrepareStop } from '../../git/changes/checkAndPrepareStop.ts';
import { taskBranch } from '../../git/taskBranch/taskBranch.ts';
import { addToNote } from '../notes/addToNote.ts';
import { taskOfTimer } from '../taskOfTimer.ts';

/** Questions that are open, by their timer. Who stops it in the tray meanwhile is led there. */
const asked = new Map<Timer['id'], Promise<boolean>>();

/**
 * Deals with the changed files of a timer's task before the timer ends. The note gets the message of what is committed, and
 * the task its pull request. Resolves to whether the timer may end.
 */
export function usePrepareStop() {
  const store = useContext(StoreContext)!;
  const { getCurrentContext } = useAppContext();
  return useCallback(
    async (timer: Timer, question: Pick<ChangesQuestion, 'before' | 'texts'>): Promise<boolean> => {
      const sender = currentSender();
      const isStopped = () => isRunOver(timer, store.now().timers);
      const ask = async () => {
        const task = taskOfTimer(timer, await getCurrentContext('tasks'));
        return checkAndPrepareStop(task, {
          ...question,
          projectId: timer.project_id,
          addToNotes: (message) => addToNote(timer, message),
          notePullRequest: (address) => void (isStillSignedIn(sender) && notePullRequest(store, task.id, address)),
          isGoingOn: () => store.now().timers.some((now) => isLaterRun(now, timer)),
          branch: task.id && task.title ? taskBranch(task) : undefined,
          timer: question.before === 'switch' ? undefined : { isStopped, subscribe: store.listen },
        });
      };
      const earlier = asked.get(timer.id);
      if (earlier) {
        callToQuestion();
        return earlier;
      }
      const answer = ask().finally(() => asked.delete(timer.id));
      asked.set(timer.id, answer);
      return answer;
    },
    [store, getCurrentContext],
  );
}

/** Whether this is the person's timer on the same task, started again since. */
function isLaterRun(now: Timer, before: Timer): boolean {
  const isTheirs = sameId(now.task_id, before.task_id) && sameId(now.company_user_id, before.company_user_id);
  return isTheirs && now.status === 'running' && lastStart(now) !== lastStart(before);
}

/** Shown once the server has it: rows ask the server then how it stands. */
async function notePullRequest(store: AppStore, taskId: Task['id'], pr: string): Promise<void> {
  if (store.now().tasks.find(({ id }) => sameId(id, taskId))?.pr === pr) return;
  const answer = await updateTask({ id: taskId, pr });
  if (answer.success) patchTask(store, taskId, { pr: answer.task.pr });
  else console.error('[Timer] The pull request could not be noted on its task:', answer);
}
