/*
 * Goes through three kinds of leftover records once the timers are loaded, and again at each
 * reconnect. Pushes are simply done. A stop is sent if its run still goes on here; otherwise its
 * time is settled against what the server has. Ended timers lead to the question about changed
 * files, and then perhaps to a checkout.
 */
import { useContext, useEffect, useEffectEvent } from 'react';
import { sameId } from '#core/lib/sameId.ts';
import type { Timer } from '#core/records/timer.ts';
import { getTimer } from '#core/services/timers.ts';
import { registerSender } from '#core/session/sendUnsentTexts.ts';
import { StoreContext, useSelect } from '#core/store/useAppContext.ts';
import { isRunOver } from '#core/timers/isRunOver.ts';
import { useReconnect } from '#ui/hooks/useReconnect.ts';
import { promisedPushes } from '../../git/changes/promisedPushes.ts';
import { checkoutTaskBranchAfterStart } from '../../git/checkout/checkoutTaskBranchAfterStart.ts';
import { getTaskBranch } from '../../git/taskBranch/taskBranch.ts';
import { ownRunningTimer } from '../ownRunningTimer.ts';
import { taskOfTimer } from '../taskOfTimer.ts';
import { endedTimers } from './endedTimers.ts';
import { pendingStops } from './pendingStops.ts';
import { useAfterPush } from './useAfterPush.ts';
import { useLeaveTask } from './useLeaveTask.ts';
import { useSendStop } from './useSendStop.ts';
import { useStopAtOnce } from './useStopAtOnce.ts';
import { useTimeOfClick } from './useTimeOfClick.ts';

/**
 * Ends what pages that were left have begun: stops that the server didn't get, questions about changed files, and pushes of
 * what was committed.
 */
export function usePendingStops(): void {
  const store = useContext(StoreContext)!;
  const stopAtOnce = useStopAtOnce();
  const sendStop = useSendStop();
  const settleTime = useTimeOfClick();
  const leaveTask = useLeaveTask();
  const afterPush = useAfterPush();
  const areTimersLoaded = useSelect('isTimersInitialLoading', (isLoading) => !isLoading);

  const ownRunning = () => ownRunningTimer(store.now().timers, store.now().userData?.companyUser.id);

  /** The branch of a task that was started in the same repositories may have waited for the answer. */
  const askAbout = async (ended: Timer) => {
    const mayMove = await leaveTask(ended);
    // Read after the answer, since another timer may have started or ended while the question was
    // open.
    const next = ownRunning();
    if (!mayMove || !next?.task_id || !sameId(next.project_id, ended.project_id)) return;
    const branch = getTaskBranch(next.task_id);
    const isOver = () => isRunOver(next, store.now().timers);
    if (branch) await checkoutTaskBranchAfterStart(branch, taskOfTimer(next, store.now().tasks), isOver);
  };

  const finishAll = () => {
    // A reconnect can come before the timers are there, and running ones would then look ended.
    // The effect below catches up.
    if (store.now().isTimersInitialLoading) return;
    void promisedPushes.doLeft(afterPush);
    void pendingStops.takeLeft(async (id, stop, start) => {
      const running = store.now().timers.find((timer) => sameId(timer.id, id));
      // stopAtOnce goes on with the kept click, and sees to the files and the time itself.
      if (running && pendingStops.of(running)) return stopAtOnce(running);
      const ended = await getTimer(id);
      // A timer that is gone takes its record along. After any other failure the record stays for
      // the next round.
      if (!ended.success) return ended.status === 404 ? pendingStops.remove(id, start) : undefined;
      // Not awaited: the question may stay open for long, and the time needn't wait for it.
      void askAbout(ended);
      await settleTime(id, stop, start);
    });
    void endedTimers.takeLeft(async (id, work) => {
      const ended = await getTimer(id);
      // `work` comes last, so the task and project of the record win over those that the timer has
      // now.
      if (ended.success) await askAbout({ ...ended, ...work });
      else if (ended.status === 404) endedTimers.remove({ id });
    });
  };
  const onStart = useEffectEvent(finishAll);
  useReconnect(finishAll);
  useEffect(() => {
    if (areTimersLoaded) onStart();
  }, [areTimersLoaded]);

  /** Before the person signs out. A stop that doesn't arrive waits for them, and so does a push. */
  const sendNow = useEffectEvent(async () => {
    const running = ownRunning();
    const pending = running && pendingStops.of(running);
    // Sends the stop once, without the retries of stopAtOnce, so that signing out doesn't wait for
    // them.
    await Promise.all([pending && sendStop(running, pending, () => {}), promisedPushes.whenDone()]);
  });
  useEffect(() => registerSender(() => sendNow()), []);
}
