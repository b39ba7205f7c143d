import { loadOnDemand } from '#core/lib/loadOnDemand.ts';
import { projectHasGitRepos } from '../projectRepositories.ts';
import type { Worker } from './BranchNameModal.tsx';
import { getTaskBranch, type GitTask, setTaskBranch, taskBranch } from './taskBranch.ts';

/**
 * The branch for the work on a task. Where it will be needed, the person is asked for its name, once for each task.
 * Nothing: they would rather not start. The timer waits for this, so no git runs here.
 */
export async function confirmTaskBranch(task: GitTask, worker: Worker = 'timer'): Promise<string | undefined> {
  const branch = taskBranch(task);
  if (getTaskBranch(task.id) !== null || !(await projectHasGitRepos(task.project_id))) return branch;
  const dialog = await loadOnDemand(() => import('./BranchNameModal.tsx')).catch(() => undefined);
  if (!dialog) return branch; // The server has a newer client by now: the time matters more than the name.
  const chosen = await dialog.askForBranchName({ taskTitle: task.title, suggestedBranchName: branch, worker });
  if (chosen) setTaskBranch(task.id, chosen);
  return chosen;
}
