import { useCallback, useContext } from 'react';
import type { Timer } from '#core/records/timer.ts';
import type { TimerStart } from '#core/services/timers.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { useTimerNote } from '../notes/useTimerNote.ts';
import { useTimerActions } from '../useTimerActions.ts';
import { beginWork, type BranchOf } from './beginWork.ts';
import { useBeginTask } from './useBeginTask.ts';

interface NextWork {
  /** The timer that goes on, as `findResumable` gives it. */
  readonly timer?: Timer | undefined;
  /** What a new one starts on, where none goes on. */
  readonly on: TimerStart;
  /** Without it, repositories change only to a branch that the person has named before. */
  readonly branchOf?: BranchOf;
}

/**
 * Starts work or goes on with it, wherever that was asked for. Resolves to the timer that runs then; to nothing after a
 * failure, of which the person has been told. Its task is begun, and the repositories follow (`useBranchOfWork`).
 */
export function useStartWork() {
  const store = useContext(StoreContext)!;
  const { start, resume } = useTimerActions();
  const { carry } = useTimerNote();
  const beginTask = useBeginTask();
  return useCallback(
    async ({ timer, on, branchOf }: NextWork): Promise<Timer | undefined> => {
      const send = () => (timer ? carry(timer, (changes) => resume(timer, changes)) : start(on));
      const started = await beginWork(store, send, branchOf);
      if (started) void beginTask(started);
      return started;
    },
    [store, start, resume, carry, beginTask],
  );
}
