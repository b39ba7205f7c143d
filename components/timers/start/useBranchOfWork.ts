import { useContext, useEffect, useEffectEvent } from 'react';
import { desktopBridge } from '#core/desktop/desktopBridge.ts';
import { sameId } from '#core/lib/sameId.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { isRunOver } from '#core/timers/isRunOver.ts';
import { lateCommits } from '../../git/changes/lateCommits.ts';
import { promisedPushes } from '../../git/changes/promisedPushes.ts';
import { checkoutTaskBranchAfterStart } from '../../git/checkout/checkoutTaskBranchAfterStart.ts';
import { getTaskBranch } from '../../git/taskBranch/taskBranch.ts';
import { endedTimers } from '../stop/endedTimers.ts';
import { useAfterPush } from '../stop/useAfterPush.ts';
import { useLeaveTask } from '../stop/useLeaveTask.ts';
import { taskOfTimer } from '../taskOfTimer.ts';
import { followWork, type WorkChange } from './beginWork.ts';

/**
 * Takes the repositories along when somebody starts work, while its timer runs: first what they have changed for the task
 * that they leave is dealt with, then the branch of the next one is checked out.
 */
export function useBranchOfWork(): void {
  const store = useContext(StoreContext)!;
  const leaveTask = useLeaveTask();
  const afterPush = useAfterPush();
  const follow = useEffectEvent(async ({ started, previous, branchOf }: WorkChange) => {
    const hasEnded = previous && !sameId(previous.id, started.id);
    if (hasEnded && !(await leaveTask(previous))) return;
    const task = taskOfTimer(started, store.now().tasks);
    const isOver = () => isRunOver(started, store.now().timers);
    if (!task.id || !desktopBridge()?.gitGetProjectConfig || isOver()) return;
    endedTimers.keep(started); // where this page is left now, the next one changes the branch
    const branch = await (branchOf?.(task) ?? getTaskBranch(task.id));
    if (branch && !isOver()) await checkoutTaskBranchAfterStart(branch, task, isOver);
    const { project_id: projectId } = started;
    if (branch && projectId && !isOver()) {
      // Who stops it on a phone isn't asked about the files here: they are committed on the way to the next branch.
      const { id, title } = task;
      const push = { branch, task: { id, title }, projectId, commits: [], isUnasked: true };
      lateCommits.expect(projectId, branch, () => promisedPushes.add(push, afterPush(id)));
    }
    if (!isOver()) endedTimers.remove(started); // else its files may be asked about
  });
  useEffect(() => followWork((change) => void follow(change)), []);
}
