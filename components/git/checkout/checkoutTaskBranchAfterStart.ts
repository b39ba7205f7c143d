import { toastWarning } from '#ui/toasts/toasts.ts';
import { checkAndPrepareStop } from '../changes/checkAndPrepareStop.ts';
import { whenPublished } from '../changes/pullRequests.ts';
import { agentTaskIn, isOnBranch, projectHasGitRepos } from '../projectRepositories.ts';
import type { GitTask } from '../taskBranch/taskBranch.ts';
import { checkoutBranch } from './checkoutBranch.ts';
import { tryCheckout } from './tryCheckout.ts';

const UNCOMMITTED = {
  title: 'Uncommitted Changes Detected',
  description:
    'You have uncommitted changes in your working directory. Timer is already running - commit them to sync your git branches.',
};

/**
 * Puts the repositories of a task's project on its branch, once its timer runs. Changed files are dealt with first. When the
 * timer `isOver` by then, they stay for the next one.
 */
export async function checkoutTaskBranchAfterStart(
  branch: string,
  task: GitTask,
  isOver: () => boolean = () => false,
): Promise<void> {
  const { project_id } = task;
  if (!(await projectHasGitRepos(project_id))) return;
  await whenPublished(branch); // the timer may have been stopped a moment ago
  if (await isOnBranch(branch, project_id)) {
    await tryCheckout(branch, project_id); // the work may have gone on at another machine
    return;
  }
  const other = await agentTaskIn(project_id);
  if (isOver()) return;
  if (other !== undefined) {
    // What is changed there is the agent's.
    toastWarning(
      `Your timer runs, but '${branch}' was not checked out: Claude is working on "${other}" in the same repositories.`,
    );
    return;
  }
  const mayGoOn = await checkAndPrepareStop(task, { branch, texts: UNCOMMITTED, before: 'checkout' });
  if (mayGoOn && !isOver()) await checkoutBranch(branch, project_id, { isTimerRunning: true });
}
