import { useContext } from 'react';
import { useOverBudgetGuard } from '#components/contracts/useOverBudgetGuard.ts';
import { projectHasGitRepos } from '#components/git/projectRepositories.ts';
import { type GitTask, setTaskBranch, taskBranch } from '#components/git/taskBranch/taskBranch.ts';
import { findResumable } from '#components/timers/start/findResumable.ts';
import { projectOfTask } from '#components/timers/start/projectOfTask.ts';
import { useStartWork } from '#components/timers/start/useStartWork.ts';
import { useStopAtOnce } from '#components/timers/stop/useStopAtOnce.ts';
import { startStopwatch } from '#core/lib/clock.ts';
import { sameId } from '#core/lib/sameId.ts';
import { usePageEvent } from '#core/navigation/pageEvents.ts';
import type { Timer } from '#core/records/timer.ts';
import { loadTimers } from '#core/store/loadTimers.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { whenTimersLoaded } from '#core/store/whenTimersLoaded.ts';

/** Carries out what is chosen in the desktop's tray; for a new task the header has the dialog. */
export function useTrayCommands(): void {
  const store = useContext(StoreContext)!;
  const startWork = useStartWork();
  const stopAtOnce = useStopAtOnce();
  const checkOverBudget = useOverBudgetGuard();

  async function ownTimersOf(taskId: string): Promise<Timer[]> {
    // The command may have opened the page, which has no timers yet.
    if (store.now().userData && store.now().isTimersInitialLoading) await loadTimers(store);
    const { timers, userData } = store.now();
    return timers.filter(
      (timer) => sameId(timer.task_id, taskId) && sameId(timer.company_user_id, userData?.companyUser.id),
    );
  }

  /** What a timer on the task starts with, or goes on with. */
  async function workOn(task_id: string) {
    const project_id = await projectOfTask(store, task_id);
    const timer = findResumable(store.now(), { task_id, project_id });
    return { timer, on: { task_id, is_billable: 1 } } as const;
  }

  // What the menu offered is done, or was done already: a second click doesn't start what the first has stopped.
  usePageEvent('menu-bar-toggle-timer', async ({ taskId, command }) => {
    if (command === 'stop') {
      const sinceClick = startStopwatch();
      if (!(await whenTimersLoaded(store))) return;
      const running = (await ownTimersOf(taskId)).find(isRunning);
      if (running) await stopAtOnce(running, sinceClick);
      return;
    }
    const own = await ownTimersOf(taskId);
    // Without the question about a used-up budget: the window may be hidden.
    if (own.length > 0 && !own.some(isRunning)) await startWork(await workOn(taskId));
  });

  usePageEvent('menu-bar-start-task', async ({ taskId }) => {
    if ((await ownTimersOf(taskId)).some(isRunning)) return; // the tray may show an older state
    const work = await workOn(taskId);
    if (await checkOverBudget({ timer: work.timer, taskId })) await startWork({ ...work, branchOf: keepTaskBranch });
  });

  usePageEvent('menu-bar-view-task', ({ taskId }) => store.openView('task', taskId));
}

function isRunning({ status }: Timer): boolean {
  return status === 'running';
}

/** Nobody is asked for a name here, nor at the next start. */
async function keepTaskBranch(task: GitTask): Promise<string> {
  const branch = taskBranch(task);
  if (await projectHasGitRepos(task.project_id)) setTaskBranch(task.id, branch);
  return branch;
}
