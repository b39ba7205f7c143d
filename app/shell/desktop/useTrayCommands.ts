import { isSettled } from '#components/timers/isSettled.ts';
import { ownTimersOfToday } from '#components/timers/ownTimersOfToday.ts';
import { useTimerActions } from '#components/timers/useTimerActions.ts';
import { useOverBudgetGuard } from '#core/contracts/useOverBudgetGuard.ts';
import { sameId } from '#core/lib/sameId.ts';
import { usePageEvent } from '#core/navigation/pageEvents.ts';
import { usePlaces } from '#core/navigation/usePlaces.ts';
import { useAppContext } from '#core/store/useAppContext.ts';

/** Carries out what is chosen in the desktop's tray; for a new task the header has the dialog. */
export function useTrayCommands(): void {
  const { getCurrentContext, openView } = useAppContext();
  const { hasView } = usePlaces();
  const { start, resume, stop } = useTimerActions();
  const checkOverBudget = useOverBudgetGuard();

  usePageEvent('menu-bar-toggle-timer', async ({ taskId }) => {
    const timers = (await getCurrentContext('timers')).filter(({ task_id }) => sameId(task_id, taskId));
    const own = ownTimersOfToday(timers, (await getCurrentContext('userData'))?.companyUser.id);
    const running = own.find(({ status }) => status === 'running');
    const paused = own.find((timer) => !isSettled(timer));
    // No question is asked first: the window may be hidden.
    if (running) await stop(running);
    else if (paused) await resume(paused);
    else if (own.length > 0) await start({ task_id: taskId, is_billable: 1 });
  });

  usePageEvent('menu-bar-start-task', async ({ taskId }) => {
    if (await checkOverBudget({ taskId })) await start({ task_id: taskId, is_billable: 1 });
  });

  usePageEvent('menu-bar-view-task', ({ taskId }) => {
    if (hasView('task')) openView('task', taskId);
  });
}
