import { useCallback } from 'react';
import type { Timer } from '#core/records/timer.ts';
import { useTimerNote } from '../notes/useTimerNote.ts';
import { usePrepareStop } from '../stop/usePrepareStop.ts';
import { timerSubject } from '../timerSubject.ts';

/**
 * For a timer that the start of the next one has ended: deals with what the person has changed for its task. Resolves to
 * whether the repositories may go to the next task's branch.
 */
export function useLeaveTask() {
  const prepareStop = usePrepareStop();
  const { save: saveNote } = useTimerNote();
  return useCallback(
    async (ended: Timer): Promise<boolean> => {
      const description = `You have uncommitted changes from "${timerSubject(ended) ?? 'another timer'}". Commit them before switching to the new task.`;
      const texts = { title: 'Commit Changes from Previous Task?', description };
      const mayLeave = await prepareStop(ended, { before: 'switch', texts });
      void saveNote(ended); // with the message of what was committed
      return mayLeave;
    },
    [prepareStop, saveNote],
  );
}
