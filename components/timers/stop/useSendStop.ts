import { useCallback } from 'react';
import type { Timer } from '#core/records/timer.ts';
import { useTimerNote } from '../notes/useTimerNote.ts';
import { type OnStopFailure, useTimerActions } from '../useTimerActions.ts';
import type { PendingStop } from './pendingStops.ts';

/** Stops a timer on the server, with the time that it had at the click and what is typed into its note by now. */
export function useSendStop() {
  const { stop } = useTimerActions();
  const { carry } = useTimerNote();
  return useCallback(
    (timer: Timer, { seconds, before }: PendingStop, onFailure?: OnStopFailure): Promise<Timer | undefined> =>
      carry(
        timer,
        (changes) => stop(timer, changes, onFailure),
        ({ status, duration }) => {
          if (status !== 'running') return {}; // it was stopped elsewhere, which counts
          // What came before the run may have been corrected since the click.
          const corrected = seconds + duration - (before ?? duration);
          // An unchanged duration would have the server count until now.
          return { duration: Math.max(corrected, duration + 1) };
        },
      ),
    [stop, carry],
  );
}
