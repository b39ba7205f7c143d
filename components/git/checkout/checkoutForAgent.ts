import { toastError } from '#ui/toasts/toasts.ts';
import { checkAndPrepareStop } from '../changes/checkAndPrepareStop.ts';
import { whenPublished } from '../changes/pullRequests.ts';
import { agentTaskIn, isOnBranch } from '../projectRepositories.ts';
import type { GitTask } from '../taskBranch/taskBranch.ts';
import { checkoutBranch } from './checkoutBranch.ts';
import { tryCheckout } from './tryCheckout.ts';

const UNCOMMITTED = {
  title: 'Uncommitted Changes Detected',
  description:
    'Claude is about to work on another branch in these repositories. Commit or stash your changes first: Claude starts when its branch is checked out.',
};

/**
 * Puts the repositories of a task's project on its branch before an agent begins there. `mayMove` is asked before another
 * branch gives way. False: the agent is not to start.
 */
export async function checkoutForAgent(
  branch: string,
  task: GitTask,
  mayMove: () => Promise<boolean>,
): Promise<boolean> {
  const { project_id } = task;
  await whenPublished(branch); // the task's timer may have been stopped a moment ago
  if (await isOnBranch(branch, project_id)) {
    await tryCheckout(branch, project_id); // the work may have gone on at another machine
    return true;
  }
  const other = await agentTaskIn(project_id);
  if (other !== undefined) {
    toastError(
      `Claude is working on "${other}" in the same repositories. Stop it there first, or wait until it is done.`,
    );
    return false;
  }
  if (!(await mayMove())) return false;
  if (!(await checkAndPrepareStop(task, { branch, texts: UNCOMMITTED, before: 'checkout' }))) return false;
  return checkoutBranch(branch, project_id);
}
