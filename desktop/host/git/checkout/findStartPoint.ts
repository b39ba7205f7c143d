import { readGit } from '../git.ts';
import { commitAt } from '../refs/commitAt.ts';
import { containsCommit } from '../refs/containsCommit.ts';
import { hasRemote } from '../refs/hasRemote.ts';
import { readHead } from '../refs/readHead.ts';
import { readRefs } from '../refs/readRefs.ts';
import { checkBranchName } from '../refs/refNames.ts';
import { assignCommits } from './assignCommits.ts';
import type { CheckoutTarget } from './fetchForCheckout.ts';
import type { LocalBase } from './settleBase.ts';

/** Where a branch begins that is not here yet. */
export interface StartPoint {
  /** The name of a ref or the id of a commit; none in a repository without commits. */
  readonly ref?: string;
  /** `ref` is the remote's branch of the same name, which the new one follows. */
  readonly isRemoteBranch?: boolean;
  /** The local copy of the base, for `settleBase` once the new branch is checked out. */
  readonly base?: LocalBase;
  /** Why `ref` is not the newest commit of the base. */
  readonly problem?: string;
  /** Tells the person that `ref` is not even the base. */
  readonly note?: string;
}

/**
 * Finds out, after a fetch, where the branch is to begin; undefined when it is here. Never on another task's commits, as
 * long as there is a default branch.
 */
export async function findStartPoint(
  target: CheckoutTarget,
  defaultBranch: string | undefined,
): Promise<StartPoint | undefined> {
  const { folder, branch, remote, baseBranch } = target;
  const ownRemote = `refs/remotes/${remote}/${branch}`;
  const refs = await readRefs(folder, `refs/heads/${branch}`, ownRemote);
  if (refs.has(`refs/heads/${branch}`)) return undefined;
  if (refs.has(ownRemote)) return { ref: ownRemote, isRemoteBranch: true };

  const base = baseBranch ?? defaultBranch ?? 'main';
  checkBranchName(base);
  const wanted = await findNewest(folder, remote, base);
  const usual = defaultBranch && base !== defaultBranch && (await findNewest(folder, remote, defaultBranch));
  const isLeftOver = wanted?.isGone && usual && (await containsCommit(folder, usual.ref, wanted.ref));
  if (wanted && !isLeftOver) return wanted.isAhead ? beginAhead(target, wanted) : wanted;

  const problem = `${(await hasRemote(folder)) ? `${remote} has` : 'there is'} no branch "${base}"`;
  const { commit } = await readHead(folder);
  const begin = (startPoint: StartPoint, place: string) => {
    return { ...startPoint, problem, note: `The new branch begins at ${place}: ${problem}.` };
  };
  if (usual && !(commit && (await containsCommit(folder, usual.ref, commit))))
    return begin(usual, `"${defaultBranch}"`);
  return commit ? begin({ ref: commit }, 'the current commit') : { problem };
}

interface Newest extends StartPoint {
  readonly ref: string;
  /** The remote had it once. */
  readonly isGone?: boolean;
  /** It has commits that the remote's lacks. */
  readonly isAhead?: boolean;
}

async function findNewest(folder: string, remote: string, name: string): Promise<Newest | undefined> {
  const here = `refs/heads/${name}`;
  const there = `refs/remotes/${remote}/${name}`;
  const commit = await commitAt(folder, here);
  if (!(await readRefs(folder, there)).has(there)) {
    if (!commit) return undefined;
    const isGone = (await readGit(folder, 'for-each-ref', '--format=%(upstream:track)', here)).includes('gone');
    const problem = (await hasRemote(folder)) ? `${remote} has no branch "${name}"` : undefined;
    return { ref: here, isGone, problem };
  }
  const base = { name, commit, newest: there };
  if (!commit) return { ref: there, base };
  const counts = await readGit(folder, 'rev-list', '--left-right', '--count', `${commit}...${there}`);
  const [onlyHere, onlyThere] = counts.split('\t').map(Number);
  if (!onlyHere) return { ref: there, base };
  const problem = onlyThere ? `"${name}" and "${remote}/${name}" have diverged` : undefined;
  return { ref: here, base, isAhead: true, problem };
}

/** Not with the commits of another task. */
async function beginAhead(target: CheckoutTarget, ahead: Newest): Promise<StartPoint> {
  const base = await assignCommits(target, ahead.base!);
  const isOfOther = base.keeper && base.keeper !== target.branch;
  return isOfOther ? { ref: base.newest, base } : { ...ahead, base };
}
