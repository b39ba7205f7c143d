import { loadOnDemand } from '#core/lib/loadOnDemand.ts';
import { isOnBranch, projectHasGitRepos } from './projectHasGitRepos.ts';
import { getTaskBranch, setTaskBranch, taskBranch } from './taskBranch.ts';
import type { GitTask } from './useTimerCommit.ts';

/**
 * The branch for the work on a task. Where it will be needed, the person is asked for its name, once for each task.
 * Nothing: they would rather not start.
 */
export async function confirmTaskBranch(task: GitTask): Promise<string | undefined> {
  const branch = taskBranch(task);
  const isSettled =
    getTaskBranch(task.id) !== null ||
    !(await projectHasGitRepos(task.project_id)) ||
    (await isOnBranch(branch, task.project_id));
  if (isSettled) return branch;
  const { askForBranchName } = await loadOnDemand(() => import('./BranchNameModal.tsx'));
  const chosen = await askForBranchName({ taskTitle: task.title, suggestedBranchName: branch });
  if (chosen) setTaskBranch(task.id, chosen);
  return chosen;
}
