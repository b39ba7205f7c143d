import { useCallback } from 'react';
import type { Timer } from '#core/records/timer.ts';
import { projectHasGitRepos } from '../../git/projectRepositories.ts';
import { useTimerNote } from '../notes/useTimerNote.ts';
import { usePrepareStop } from '../stop/usePrepareStop.ts';
import { timerSubject } from '../timerSubject.ts';

/**
 * Before the person goes on with a task whose project has repositories here: deals with what they have changed for the one
 * that their timer still runs on. Resolves to whether they leave that.
 */
export function useLeaveTask() {
  const prepareStop = usePrepareStop();
  const { save: saveNote } = useTimerNote();
  return useCallback(
    async (running: Timer, nextProjectId: string | null): Promise<boolean> => {
      if (!(await projectHasGitRepos(nextProjectId))) return true;
      const description = `You have uncommitted changes from "${timerSubject(running) ?? 'another timer'}". Commit them before switching to the new task.`;
      const texts = { title: 'Commit Changes from Previous Task?', description };
      const mayLeave = await prepareStop(running, { before: 'switch', texts });
      void saveNote(running); // with the message of what was committed
      return mayLeave;
    },
    [prepareStop, saveNote],
  );
}
