import { refuseUnderAgent } from '../agentBranches.ts';
import { git } from '../git.ts';
import { commitAt } from '../refs/commitAt.ts';
import { deleteBranch } from '../refs/deleteBranch.ts';
import { followRemote } from '../refs/followRemote.ts';
import { readHead } from '../refs/readHead.ts';
import { type CheckoutSteps, rollBack } from './checkoutSteps.ts';
import type { CheckoutTarget } from './fetchForCheckout.ts';
import type { StartPoint } from './findStartPoint.ts';
import { keepCommits } from './keepCommits.ts';
import { moveSubmodules } from './moveSubmodules.ts';
import { settleBase } from './settleBase.ts';

/**
 * Puts a repository on the branch by `enter`, once all is ready that can fail: the branch, which is made where it is new,
 * the submodules, which go ahead, and branches for commits that were made on none. If one of them fails, all return to
 * where they were. Resolves to what the person should know.
 */
export async function enterBranch(
  { folder, branch, remote, isOffline }: CheckoutTarget,
  startPoint: StartPoint | undefined,
  enter: () => Promise<unknown>,
): Promise<readonly string[]> {
  refuseUnderAgent(folder, branch);
  const steps: CheckoutSteps = { notes: startPoint?.note ? [startPoint.note] : [], undo: [], isOffline };
  const isUnborn = startPoint && !startPoint.ref;
  let isEntering = false;
  try {
    if (startPoint?.ref) {
      await makeBranch(folder, branch, remote, startPoint);
      const made = await commitAt(folder, `refs/heads/${branch}`);
      steps.undo.push(() => deleteBranch(folder, branch, made));
    }
    if (!isUnborn) await moveSubmodules(folder, `refs/heads/${branch}`, steps);
    await keepCommits(folder, steps); // after what may take a minute: people go on committing
    isEntering = true;
    await enter();
  } catch (error) {
    // Once the repository is on the branch, all that came before belongs to it.
    if (isEntering && (await readHead(folder)).branch === branch) throw error;
    throw await rollBack(steps, error as Error);
  }
  return startPoint?.base ? [...steps.notes, ...(await settleBase(folder, startPoint.base))] : steps.notes;
}

/** Git would otherwise change the files before it finds that it cannot. */
async function makeBranch(folder: string, branch: string, remote: string, { ref, isRemoteBranch }: StartPoint) {
  if (!isRemoteBranch) return git(folder, 'branch', '--no-track', branch, ref!);
  try {
    await git(folder, 'branch', '--track', branch, ref!);
  } catch {
    // In a clone of one branch, git does not take the remote's others for branches.
    await git(folder, 'branch', '--no-track', branch, ref!);
    await followRemote(folder, branch, remote);
  }
}
