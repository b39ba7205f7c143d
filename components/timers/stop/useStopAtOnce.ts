import { useCallback, useContext } from 'react';
import { isUnanswered } from '#core/api/isUnanswered.ts';
import { desktopBridge } from '#core/desktop/desktopBridge.ts';
import type { ServiceFailure } from '#core/records/result.ts';
import type { Timer } from '#core/records/timer.ts';
import { currentSender, isStillSignedIn } from '#core/session/session.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { isRunOver } from '#core/timers/isRunOver.ts';
import { toastError } from '#ui/toasts/toasts.ts';
import { useTimerNote } from '../notes/useTimerNote.ts';
import { timerSubject } from '../timerSubject.ts';
import { pendingStops } from './pendingStops.ts';
import { timeAtClick } from './timeAtClick.ts';
import { usePrepareStop } from './usePrepareStop.ts';
import { useSendStop } from './useSendStop.ts';

/** Before the second try. By then an event may have told of a stop whose answer was lost. */
const SOON_MS = 1000;
const RETRY_MS = 10_000;

/** A second click joins the first. */
const underWay = new Map<Timer['id'], Promise<void>>();

/**
 * Stops a timer for somebody who may not see the window: nothing is asked before, and it is tried until the server has
 * answered. Its time is that of the first click. What becomes of changed files is asked once it has stopped.
 */
export function useStopAtOnce() {
  const store = useContext(StoreContext)!;
  const sendStop = useSendStop();
  const prepareStop = usePrepareStop();
  const { save: saveNote } = useTimerNote();
  return useCallback(
    (timer: Timer, sinceClick?: () => number): Promise<void> => {
      const begin = async () => {
        const sender = currentSender();
        const isOver = () => isRunOver(timer, store.now().timers);
        // It may have been stopped in the window, where a question waits for its answer.
        const earlier = pendingStops.of(timer);
        const click = timeAtClick(timer, sinceClick);
        const { seconds: known, isOnBranch } = earlier ?? { seconds: click.seconds, isOnBranch: false };
        pendingStops.keep(timer, { seconds: known, isOnBranch, isAtOnce: true });
        const seconds = earlier ? known : await click.checked();
        if (!isStillSignedIn(sender)) return; // it waits until they are back

        const over = new AbortController();
        for (let tries = 1; !isOver(); tries++) {
          let failure: ServiceFailure | undefined;
          const stopped = await sendStop(timer, seconds, (answer) => (failure = answer));
          if (!isStillSignedIn(sender)) return;
          if (stopped || !failure || isOver()) break;
          if (!isUnanswered(failure)) {
            tellStillRunning(timer, failure.message || REFUSED);
            return pendingStops.remove(timer);
          }
          if (tries === 2) tellStillRunning(timer, UNANSWERED, over.signal);
          await new Promise((next) => setTimeout(next, tries === 1 ? SOON_MS : RETRY_MS));
          if (!isStillSignedIn(sender)) return;
        }
        over.abort();
        pendingStops.remove(timer);
        const isAnswered = prepareStop(timer, { before: isOnBranch ? 'stop on branch' : 'stop' });
        void isAnswered.then(() => saveNote(timer)); // with the message of what was committed
      };
      const stopping = underWay.get(timer.id) ?? begin().finally(() => underWay.delete(timer.id));
      underWay.set(timer.id, stopping);
      return stopping;
    },
    [store, sendStop, prepareStop, saveNote],
  );
}

const REFUSED = 'Failed to stop timer. Please try again.';
const UNANSWERED = "The server doesn't answer. As soon as it does, the timer stops with the time of your click.";

/** `over` takes the words away, which a window that nobody looks at would keep. */
function tellStillRunning(timer: Timer, text: string, over?: AbortSignal): void {
  const subject = timerSubject(timer);
  const title = `Your timer${subject ? ` on “${subject}”` : ''} still runs.`;
  toastError(`${title} ${text}`, { signal: over });
  if (!document.hasFocus()) desktopBridge()?.showNotification?.(title, text, {});
}
