import { agentTaskIn } from '../agentBranches.ts';
import { git } from '../git.ts';
import { commitAt } from '../refs/commitAt.ts';
import { containsCommit } from '../refs/containsCommit.ts';
import { followsOther } from '../refs/followsOther.ts';
import { readHead } from '../refs/readHead.ts';
import { readHistory } from '../refs/readHistory.ts';
import { type CheckoutSteps, rollBack } from './checkoutSteps.ts';
import { completeFiles } from './completeFiles.ts';
import type { CheckoutTarget } from './fetchForCheckout.ts';
import { moveSubmodules } from './moveSubmodules.ts';
import { setAgentFilesAside } from './setAgentFilesAside.ts';
import { stashRemains } from './stashRemains.ts';

/**
 * Takes the branch that is checked out, and its submodules, to where the remote has it. One with commits of its own stays
 * as it is, and so does all when something is in the way: the branch can be worked on either way. Resolves to what the
 * person should know.
 */
export async function bringForward(target: CheckoutTarget): Promise<readonly string[]> {
  const { folder, branch, remote } = target;
  const there = await findRemoteCommit(target);
  const here = await commitAt(folder, 'HEAD');
  if (!there || !here || there === here || !(await containsCommit(folder, there, here))) return [];
  if (agentTaskIn(folder) !== undefined || (await followsOther(folder, branch, remote))) return [];

  const steps: CheckoutSteps = { notes: [], undo: [] };
  try {
    await moveSubmodules(folder, there, steps);
    const before = await setAgentFilesAside(folder, there);
    // Submodules may take a minute, and git brings forward whatever is checked out by then.
    if ((await readHead(folder)).branch !== branch) throw new Error(leftMeanwhile(branch));
    const how = ['--quiet', '--ff-only', '--no-autostash', '--no-overwrite-ignore'];
    await git(folder, 'merge', ...how, there).catch(async (error) => {
      throw await stashRemains(folder, branch, before, error);
    });
    await completeFiles(folder, ({ workTree }) => workTree === 'D');
  } catch (error) {
    if ((await commitAt(folder, 'HEAD')) === there) throw error;
    const failure = await rollBack(steps, error as Error);
    if ((await readHead(folder)).branch !== branch) throw failure;
    return [`"${branch}" was not brought up to date with "${remote}". ${failure.message}`];
  }
  return steps.notes;
}

export const leftMeanwhile = (branch: string) => `"${branch}" was left for another branch meanwhile`;

/** Where the remote has the branch; of one that was never pushed, the base that it began at. */
async function findRemoteCommit({ folder, branch, remote }: CheckoutTarget): Promise<string | undefined> {
  const published = await commitAt(folder, `refs/remotes/${remote}/${branch}`);
  if (published) return published;
  const begun = (await readHistory(folder, `refs/heads/${branch}`)).at(-1);
  const base = begun && / branch: Created from (refs\/remotes\/.*)$/.exec(begun)?.[1]; // as this program makes branches
  return base && commitAt(folder, base);
}
