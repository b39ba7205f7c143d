import { useCallback } from 'react';
import type { Timer } from '#core/records/timer.ts';
import { useTimerNote } from '../notes/useTimerNote.ts';
import { type OnStopFailure, useTimerActions } from '../useTimerActions.ts';

/** Stops a timer on the server, with the time that it had at the click and what is typed into its note by now. */
export function useSendStop() {
  const { stop } = useTimerActions();
  const { carry } = useTimerNote();
  return useCallback(
    (timer: Timer, seconds: number, onFailure?: OnStopFailure): Promise<Timer | undefined> =>
      carry(
        timer,
        (changes) => stop(timer, changes, onFailure),
        ({ status, duration }) => {
          if (status !== 'running') return {}; // it was stopped elsewhere, which counts
          // An unchanged duration would have the server count until now.
          return { duration: Math.max(seconds, duration + 1) };
        },
      ),
    [stop, carry],
  );
}
