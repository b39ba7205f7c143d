/*
 * Gives a push two callbacks for a task: one notes a pull request's address on it, the other tells
 * whether the person's own running timer is on it.
 */
import { useCallback, useContext } from 'react';
import { sameId } from '#core/lib/sameId.ts';
import type { Task } from '#core/records/task.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { notePullRequest } from '#core/tasks/notePullRequest.ts';
import type { AfterPush } from '../../git/changes/promisedPushes.ts';
import { ownRunningTimer } from '../ownRunningTimer.ts';

/** What a task's page has to do with the push of its branch. */
export function useAfterPush(): (taskId: Task['id']) => AfterPush {
  const store = useContext(StoreContext)!;
  return useCallback(
    (taskId) => ({
      notePullRequest: (address) => void notePullRequest(store, taskId, address),
      // Reads the store when it is called, so a timer started or stopped during the push counts.
      isGoingOn() {
        const { timers, userData } = store.now();
        return sameId(ownRunningTimer(timers, userData?.companyUser.id)?.task_id, taskId);
      },
    }),
    [store],
  );
}
