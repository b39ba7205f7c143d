import { readGit } from '../git.ts';
import { containsCommit } from '../refs/containsCommit.ts';
import { readHead } from '../refs/readHead.ts';
import { readRefs } from '../refs/readRefs.ts';
import { checkBranchName } from '../refs/refNames.ts';
import type { CheckoutTarget } from './fetchForCheckout.ts';

/** Where a branch begins that is not here yet. */
export interface StartPoint {
  /** The name of a ref or the id of a commit; none in a repository without commits. */
  readonly ref?: string;
  /** `ref` is the remote's branch of the same name, which the new one follows. */
  readonly isRemoteBranch?: boolean;
  /** `ref` is newer than the copy of this base that people have here. */
  readonly newestOf?: string;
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
  { folder, branch, remote, baseBranch }: CheckoutTarget,
  defaultBranch: string | undefined,
): Promise<StartPoint | undefined> {
  const ownRemote = `refs/remotes/${remote}/${branch}`;
  const refs = await readRefs(folder, `refs/heads/${branch}`, ownRemote);
  if (refs.has(`refs/heads/${branch}`)) return undefined;
  if (refs.has(ownRemote)) return { ref: ownRemote, isRemoteBranch: true };

  const base = baseBranch ?? defaultBranch ?? 'main';
  checkBranchName(base);
  const wanted = await findNewest(folder, remote, base);
  const usual = defaultBranch && base !== defaultBranch && (await findNewest(folder, remote, defaultBranch));
  const isLeftOver = wanted?.isGone && usual && (await containsCommit(folder, usual.ref, wanted.ref));
  if (wanted && !isLeftOver) return wanted;

  const problem = `${remote} has no branch "${base}"`;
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
}

async function findNewest(folder: string, remote: string, base: string): Promise<Newest | undefined> {
  const here = `refs/heads/${base}`;
  const there = `refs/remotes/${remote}/${base}`;
  const refs = await readRefs(folder, here, there);
  if (!refs.has(there)) {
    if (!refs.has(here)) return undefined;
    const isGone = (await readGit(folder, 'for-each-ref', '--format=%(upstream:track)', here)).includes('gone');
    return { ref: here, isGone, problem: `${remote} has no branch "${base}"` };
  }
  if (!refs.has(here)) return { ref: there, newestOf: base };
  const counts = await readGit(folder, 'rev-list', '--left-right', '--count', `${here}...${there}`);
  const [onlyHere, onlyThere] = counts.split('\t').map(Number);
  if (!onlyHere) return { ref: there, newestOf: base };
  return { ref: here, problem: onlyThere ? `"${base}" and "${remote}/${base}" have diverged` : undefined };
}
