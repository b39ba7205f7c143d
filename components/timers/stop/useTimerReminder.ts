import { useContext, useEffect, useRef } from 'react';
import { sameId } from '#core/lib/sameId.ts';
import { isDoneStatus } from '#core/lib/statuses.ts';
import { usePageEvent } from '#core/navigation/pageEvents.ts';
import { StoreContext, useSelect } from '#core/store/useAppContext.ts';
import { toastWithStep } from '#ui/toasts/toasts.ts';
import { ownRunningTimer } from '../ownRunningTimer.ts';
import { timerSubject } from '../timerSubject.ts';
import { pendingStops } from './pendingStops.ts';
import { useStopAtOnce } from './useStopAtOnce.ts';

/** Milliseconds: a timer that is forgotten costs more than a message that stays. */
const DURATION = 15_000;

/** Tells whoever finishes a task that their timer on it still runs, and stops it from there. */
export function useTimerReminder(): void {
  const store = useContext(StoreContext)!;
  const stop = useStopAtOnce();
  const me = useSelect('userData', (userData) => userData?.companyUser.id);
  const runningId = useSelect('timers', (timers) => ownRunningTimer(timers, me)?.id);

  const reminder = useRef<AbortController>(undefined);
  useEffect(() => () => reminder.current?.abort(), [runningId]); // it was stopped elsewhere

  usePageEvent('statusChanged', (changed) => {
    const { statusLists, timers } = store.now();
    const running = ownRunningTimer(timers, me);
    const its = changed.find(({ id }) => sameId(id, running?.task_id));
    if (!running || !isDoneStatus(its?.status, statusLists) || pendingStops.of(running)) return;
    reminder.current?.abort(); // one is enough, as a task is completed and then closed
    reminder.current = new AbortController();
    toastWithStep(`Your timer on “${timerSubject(running)}” still runs.`, 'Stop', () => stop(running), {
      duration: DURATION,
      signal: reminder.current.signal,
    });
  });
}
