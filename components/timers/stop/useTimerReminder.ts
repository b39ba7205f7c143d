import { useContext } from 'react';
import { sameId } from '#core/lib/sameId.ts';
import { isDoneStatus } from '#core/lib/statuses.ts';
import { usePageEvent } from '#core/navigation/pageEvents.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { toastWithStep } from '#ui/toasts/toasts.ts';
import { timerSubject } from '../timerSubject.ts';
import { pendingStops } from './pendingStops.ts';
import { useStopTimer } from './useStopTimer.ts';

/** Milliseconds: a timer that is forgotten costs more than a message that stays. */
const DURATION = 15_000;

/** Tells whoever finishes a task that their timer on it still runs, and stops it from there. */
export function useTimerReminder(): void {
  const store = useContext(StoreContext)!;
  const stop = useStopTimer();
  usePageEvent('statusChanged', ({ ids, status }) => {
    const { statusLists, userData } = store.now();
    if (!isDoneStatus(status, statusLists)) return;
    const findRunning = () =>
      store
        .now()
        .timers.find(
          (timer) =>
            timer.status === 'running' &&
            sameId(timer.company_user_id, userData?.companyUser.id) &&
            ids.some((id) => sameId(id, timer.task_id)),
        );
    const running = findRunning();
    if (!running || pendingStops.of(running)) return; // its stop is under way
    const stopIt = () => {
      const timer = findRunning();
      return timer && stop(timer);
    };
    toastWithStep(`Your timer on “${timerSubject(running)}” still runs.`, 'Stop', stopIt, { duration: DURATION });
  });
}
