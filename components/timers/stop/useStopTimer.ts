import { useCallback } from 'react';
import { sameId } from '#core/lib/sameId.ts';
import type { Timer } from '#core/records/timer.ts';
import { currentSender, isStillSignedIn } from '#core/session/session.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { lastStart } from '#core/timers/lastStart.ts';
import { useTimerNote } from '../notes/useTimerNote.ts';
import { type PendingStop, pendingStops } from './pendingStops.ts';
import { timeAtClick } from './timeAtClick.ts';
import { usePrepareStop } from './usePrepareStop.ts';
import { useSendStop } from './useSendStop.ts';

/** A request also fails when its page is closed or loaded anew. A page that is still there after this time was not. */
const LEAVING_MS = 1000;

/** Stops under way. There are several buttons for one timer: a second click joins the first. */
const underWay = new Map<Timer['id'], Promise<Timer | undefined>>();

const isWaitedFor = (timer: Timer) => underWay.has(timer.id) || pendingStops.of(timer)?.isAtOnce;

/**
 * Stops a timer as soon as its task's changed files are dealt with. Its time is that of the click, however long the person
 * thinks about the files. What is typed into its note by then is saved along, wherever it is stopped. Resolves to the
 * stopped timer; to nothing when it goes on.
 */
export function useStopTimer() {
  const { getCurrentContext } = useAppContext();
  const sendStop = useSendStop();
  const { save: saveNote } = useTimerNote();
  const prepareStop = usePrepareStop();
  return useCallback(
    (timer: Timer, { isOnBranch = false, seconds: known }: Partial<PendingStop> = {}): Promise<Timer | undefined> => {
      const begin = async () => {
        const sender = currentSender();
        // The tray's stop waits for the server, and the person was told that the time of that click counts.
        const earlier = pendingStops.of(timer);
        const first = earlier?.isAtOnce ? earlier.seconds : known;
        const click = first === undefined ? timeAtClick(timer) : { seconds: first, checked: async () => first };
        if (!earlier?.isAtOnce) pendingStops.keep(timer, { seconds: click.seconds, isOnBranch });
        const mayStop = await prepareStop(timer, { before: isOnBranch ? 'stop on branch' : 'stop' });
        if (!isStillSignedIn(sender)) return undefined;
        const now = (await getCurrentContext('timers')).find(({ id }) => sameId(id, timer.id));
        const isStartedAgain = now?.status === 'running' && lastStart(now) !== lastStart(timer);
        if (!mayStop || isStartedAgain) {
          pendingStops.remove(timer);
          void saveNote(timer); // with the message of what was committed
          return undefined;
        }
        const stopped = await sendStop(timer, await click.checked());
        if (stopped) pendingStops.remove(timer);
        else setTimeout(() => isWaitedFor(timer) || pendingStops.remove(timer), LEAVING_MS);
        return stopped;
      };
      const stopping = underWay.get(timer.id) ?? begin().finally(() => underWay.delete(timer.id));
      underWay.set(timer.id, stopping);
      return stopping;
    },
    [getCurrentContext, sendStop, saveNote, prepareStop],
  );
}
