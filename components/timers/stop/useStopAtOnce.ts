import { useCallback, useContext } from 'react';
import { desktopBridge } from '#core/desktop/desktopBridge.ts';
import type { ServiceFailure } from '#core/records/result.ts';
import type { Timer } from '#core/records/timer.ts';
import { registerPersonalState } from '#core/session/personalState.ts';
import { currentSender, isStillSignedIn } from '#core/session/session.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { NOT_STOPPED } from '#core/timers/failureWords.ts';
import { isRunOver } from '#core/timers/isRunOver.ts';
import { lastStart } from '#core/timers/lastStart.ts';
import { toastError } from '#ui/toasts/toasts.ts';
import { timerSubject } from '../timerSubject.ts';
import { mayArriveLater } from './mayArriveLater.ts';
import { pendingStops } from './pendingStops.ts';
import { timeAtClick } from './timeAtClick.ts';
import { useLeaveTask } from './useLeaveTask.ts';
import { useSendStop } from './useSendStop.ts';
import { useTimeOfClick } from './useTimeOfClick.ts';

/** Before the second try. By then an event may have told of a stop whose answer was lost. */
const SOON_MS = 1000;
const RETRY_MS = 10_000;

/** There are several buttons for one timer: a second click joins the first. */
const underWay = new Map<Timer['id'], Promise<void>>();
registerPersonalState(() => underWay.clear());

/**
 * Stops a timer: nothing is asked before, and it is tried until the server has answered, also by the next page. Its time is
 * that of the first click. What is typed into its note by then is saved along. What becomes of changed files is asked once
 * it has stopped.
 */
export function useStopAtOnce() {
  const store = useContext(StoreContext)!;
  const sendStop = useSendStop();
  const leaveTask = useLeaveTask();
  const settleTime = useTimeOfClick();
  return useCallback(
    (timer: Timer, sinceClick?: () => number): Promise<void> => {
      const begin = async () => {
        const sender = currentSender();
        const start = lastStart(timer);
        const isOver = () => isRunOver(timer, store.now().timers);
        // A page that was left may have begun this.
        const earlier = pendingStops.of(timer);
        const click = timeAtClick(timer, sinceClick);
        const known = earlier ?? { seconds: click.seconds, before: timer.duration };
        pendingStops.keep(timer, known);
        const pending = earlier ?? { ...known, seconds: await click.checked() };
        if (!isStillSignedIn(sender)) return; // it waits until they are back
        if (pending.seconds !== known.seconds) pendingStops.keep(timer, pending);

        const over = new AbortController();
        for (let tries = 1; !isOver(); tries++) {
          let failure: ServiceFailure | undefined;
          const stopped = await sendStop(timer, pending, (answer) => (failure = answer));
          if (!isStillSignedIn(sender)) return;
          if (stopped || !failure || isOver()) break;
          if (!mayArriveLater(failure)) {
            tellStillRunning(timer, failure.message || NOT_STOPPED);
            return pendingStops.remove(timer.id, start);
          }
          if (tries === 2) tellStillRunning(timer, UNANSWERED, over.signal);
          await new Promise((next) => {
            setTimeout(next, tries === 1 ? SOON_MS : RETRY_MS);
            window.addEventListener('online', next, { once: true }); // before another start ends the run
          });
          if (!isStillSignedIn(sender)) return;
        }
        over.abort();
        void leaveTask(timer);
        void settleTime(timer.id, pending, start);
      };
      const earlier = underWay.get(timer.id);
      if (earlier) return earlier;
      const stopping = begin().finally(() => underWay.get(timer.id) === stopping && underWay.delete(timer.id));
      underWay.set(timer.id, stopping);
      return stopping;
    },
    [store, sendStop, leaveTask, settleTime],
  );
}

const UNANSWERED = "The server doesn't answer. As soon as it does, the timer stops with the time of your click.";

/** `over` takes the words away, which a window that nobody looks at would keep. */
function tellStillRunning(timer: Timer, text: string, over?: AbortSignal): void {
  const subject = timerSubject(timer);
  const title = `Your timer${subject ? ` on “${subject}”` : ''} still runs.`;
  toastError(`${title} ${text}`, { signal: over });
  if (!document.hasFocus()) desktopBridge()?.showNotification?.(title, text, {});
}
