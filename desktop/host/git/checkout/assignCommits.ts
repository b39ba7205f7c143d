import { isTaskBranchName } from '#core/desktop/isTaskBranchName.ts';
import { readGit } from '../git.ts';
import { followsOther } from '../refs/followsOther.ts';
import { readHistory } from '../refs/readHistory.ts';
import type { CheckoutTarget } from './fetchForCheckout.ts';
import type { LocalBase } from './settleBase.ts';

/**
 * Finds whose the commits are that a base has and the remote's lacks. Changes that this program committed there before a
 * start belong to the one task that begins with them. When in doubt they are nobody's, and stay.
 */
export async function assignCommits(target: CheckoutTarget, base: LocalBase): Promise<LocalBase> {
  const { folder, branch, remote, taskBranches } = target;
  const { name, commit, newest } = base;
  if (await followsOther(folder, name, remote)) return base;
  if (taskBranches?.includes(name) || isTaskBranchName(name)) return { ...base, isOwn: true };

  const here = `refs/heads/${name}`;
  const lacking = (await readGit(folder, 'rev-list', `${newest}..${commit}`)).split('\n').filter(Boolean);
  // What came there otherwise was merged, pulled or changed by a person, whatever its message says.
  const latest = (await readHistory(folder, here)).slice(0, lacking.length);
  const areOurs = lacking.every((id, at) => `${latest[at]} `.startsWith(`${id} commit: WIP: `));
  if (!areOurs) return { ...base, isOwn: true };
  if (!taskBranches) return base;

  // An earlier start may have ended before the base went back.
  const holding = await readGit(folder, 'for-each-ref', '--format=%(refname)', `--contains=${commit}`, 'refs/heads');
  for (const ref of holding.split('\n').filter((ref) => ref && ref !== here)) {
    const isBegunHere = (await readHistory(folder, ref)).includes(`${commit} branch: Created from ${here}`);
    if (isBegunHere) return { ...base, keeper: ref.replace('refs/heads/', '') };
  }
  return { ...base, keeper: branch };
}
