import { sameId } from '#core/lib/sameId.ts';
import type { Task } from '#core/records/task.ts';
import type { AppStore } from '#core/store/createAppStore.ts';
import { confirmed } from '#ui/dialogs/confirmed.ts';
import { checkoutForAgent } from '../../git/checkout/checkoutForAgent.ts';
import { projectHasGitRepos, projectRepositories } from '../../git/projectRepositories.ts';
import { confirmTaskBranch } from '../../git/taskBranch/confirmTaskBranch.ts';
import { ownRunningTimer } from '../../timers/ownRunningTimer.ts';
import { timerSubject } from '../../timers/timerSubject.ts';

type WorkedOn = Pick<Task, 'id' | 'title' | 'project_id' | 'branch'>;

/**
 * The branch that an agent is to work on, checked out; the task's own word for it where the project has no repositories
 * here. Nothing: the person would rather not start one, or knows why none can start.
 */
export async function agentBranch(
  store: AppStore,
  task: WorkedOn,
): Promise<{ readonly branchName: string | null } | undefined> {
  if (!(await projectHasGitRepos(task.project_id))) return { branchName: task.branch };
  const branchName = await confirmTaskBranch(task, 'agent');
  if (!branchName) return undefined;
  const mayMove = () => mayMoveTimer(store, task, branchName);
  return (await checkoutForAgent(branchName, task, mayMove)) ? { branchName } : undefined;
}

/** Asks whoever tracks time on another task in the same repositories: their branch is about to change under their work. */
async function mayMoveTimer(store: AppStore, task: WorkedOn, branch: string): Promise<boolean> {
  const { timers, userData } = store.now();
  const timer = ownRunningTimer(timers, userData?.companyUser.id);
  if (!timer?.project_id || sameId(timer.task_id, task.id)) return true;
  const pathsOf = async (projectId: string) => (await projectRepositories(projectId)).map(({ path }) => path);
  const [its, ours] = await Promise.all([pathsOf(timer.project_id), pathsOf(task.project_id!)]);
  if (!its.some((path) => ours.includes(path))) return true;
  return confirmed({
    title: 'Change the branch under your work?',
    message: `Your timer runs on "${timerSubject(timer)}", in the same repositories. They change to "${branch}" for Claude, and what you go on changing there lands on that branch.`,
    confirmLabel: 'Change Branch',
    danger: false,
  });
}
