import { useCallback } from 'react';
import { mayBeStale, present, startStopwatch } from '#core/lib/clock.ts';
import { sameId } from '#core/lib/sameId.ts';
import type { Timer } from '#core/records/timer.ts';
import { getTimer } from '#core/services/timers.ts';
import { currentSender, isStillSignedIn } from '#core/session/session.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { lastStart } from '#core/timers/lastStart.ts';
import { secondsOn } from '#core/timers/secondsOn.ts';
import { useTimerNote } from '../notes/useTimerNote.ts';
import { useTimerActions } from '../useTimerActions.ts';
import { type PendingStop, pendingStops } from './pendingStops.ts';
import { usePrepareStop } from './usePrepareStop.ts';

/** A request also fails when its page is closed or loaded anew. A page that is still there after this time was not. */
const LEAVING_MS = 1000;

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
  const prepareStop = usePrepareStop();
  return useCallback(
    (timer: Timer, { isOnBranch = false, seconds: known }: Partial<PendingStop> = {}): Promise<Timer | undefined> => {
      const sinceClick = startStopwatch();
      const secondsAtClick = () => known ?? Math.round(secondsOn(timer, present() - sinceClick()));
      const begin = async () => {
        const sender = currentSender();
        let seconds = secondsAtClick();
        // Any answer sets `present` right.
        const newest = known === undefined && mayBeStale() ? getTimer(timer.id) : undefined;
        pendingStops.keep(timer, { seconds, isOnBranch });
        const mayStop = await prepareStop(timer, { before: isOnBranch ? 'stop on branch' : 'stop' });
        if (!isStillSignedIn(sender)) return undefined;
        const now = (await getCurrentContext('timers')).find(({ id }) => sameId(id, timer.id));
        const isStartedAgain = now?.status === 'running' && lastStart(now) !== lastStart(timer);
        if (!mayStop || isStartedAgain) {
          pendingStops.remove(timer);
          void saveNote(timer); // with the message of what was committed
          return undefined;
        }
        if ((await newest)?.success) seconds = secondsAtClick();
        const stopped = await carry(
          timer,
          (changes) => stop(timer, changes),
          ({ status, duration }) => {
            if (status !== 'running') return {}; // it was stopped elsewhere, which counts
            // An unchanged duration would have the server count until now.
            return { duration: Math.max(seconds, duration + 1) };
          },
        );
        if (stopped) pendingStops.remove(timer);
        else setTimeout(() => underWay.has(timer.id) || pendingStops.remove(timer), LEAVING_MS);
        return stopped;
      };
      const stopping = underWay.get(timer.id) ?? begin().finally(() => underWay.delete(timer.id));
      underWay.set(timer.id, stopping);
      return stopping;
    },
    [getCurrentContext, stop, carry, saveNote, prepareStop],
  );
}
