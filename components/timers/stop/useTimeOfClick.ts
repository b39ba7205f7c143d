import { useCallback, useContext } from 'react';
import { timeToString } from '#core/lib/durations.ts';
import { sameId } from '#core/lib/sameId.ts';
import type { Timer } from '#core/records/timer.ts';
import { getTimer, getTimerHistory } from '#core/services/timers.ts';
import { currentSender, isStillSignedIn } from '#core/session/session.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { lastStart } from '#core/timers/lastStart.ts';
import { toastWithStep } from '#ui/toasts/toasts.ts';
import { timerSubject } from '../timerSubject.ts';
import { useTimerActions } from '../useTimerActions.ts';
import { mayArriveLater } from './mayArriveLater.ts';
import { type PendingStop, pendingStops } from './pendingStops.ts';
import { MINUTE, timeAfterClick } from './timeAfterClick.ts';

const RETRY_MS = 10_000;

/**
 * Ends a pending stop whose run is over. Where another machine has ended that later, the person may take the time of their
 * click. Until they have decided, the next page offers it again.
 */
export function useTimeOfClick() {
  const store = useContext(StoreContext)!;
  const { save } = useTimerActions();
  return useCallback(
    async (id: Timer['id'], stop: PendingStop, start: number | undefined): Promise<void> => {
      const sender = currentSender();
      const known = store.now().timers.find((timer) => sameId(timer.id, id));
      const isAsStopped =
        known && known.status !== 'running' && lastStart(known) === start && known.duration - stop.seconds < MINUTE;
      let isTaken = false;
      while (!isAsStopped && isStillSignedIn(sender)) {
        const [newest, past] = await Promise.all([getTimer(id), getTimerHistory(id)]);
        if (!isStillSignedIn(sender)) return;
        if (newest.success && past.success) {
          const late = timeAfterClick(newest, past.history, { ...stop, start });
          if (!late) break;
          if (!isTaken) {
            isTaken = await offer(newest, late.excess);
            if (isTaken) continue; // another window may have offered the same, and taken it off by now
            break;
          }
          // Other runs may have added to it since, and somebody may have corrected it.
          const correct = ({ duration }: Timer) =>
            duration >= late.duration ? { duration: duration - late.excess } : {};
          if (await save(newest, correct)) break;
          isTaken = false;
        } else if ([newest, past].every((answer) => answer.success || !mayArriveLater(answer))) break;
        else await new Promise((next) => setTimeout(next, RETRY_MS));
      }
      if (isStillSignedIn(sender)) pendingStops.remove(id, start);
    },
    [store, save],
  );
}

/** Resolves to whether the person takes the time of their click. */
function offer(timer: Timer, excess: number): Promise<boolean> {
  const [now, atClick] = [timer.duration, timer.duration - excess].map((seconds) => timeToString(seconds));
  const subject = timerSubject(timer);
  const message = `${subject ? `“${subject}”` : 'Your timer'} has ${now} h: it was ended elsewhere before your stop arrived. With the time of your click it has ${atClick} h.`;
  return new Promise((resolve) => {
    toastWithStep(message, `Use ${atClick} h`, () => resolve(true), {
      duration: false,
      onClose: () => resolve(false),
    });
  });
}
