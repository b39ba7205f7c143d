import type { CheckoutTarget } from './fetchForCheckout.ts';
import { readGit } from '../git.ts';
import { holds } from '../refs/containsCommit.ts';
import { readHead } from '../refs/readHead.ts';
import { readRefs } from '../refs/readRefs.ts';
import { checkBranchName } from '../refs/refNames.ts';

/** Where a branch begins that is not here yet. */
export interface Beginning {
  /** A ref or a commit; none before the first. */
  readonly start?: string;
  /** That is the remote's branch of the same name. */
  readonly isItsRemote?: boolean;
  /** That is the remote's newest of this branch. */
  readonly newestOf?: string;
  /** Why it is not the newest commit of the base. */
  readonly trouble?: string;
  /** What the person should know: it is not even the base. */
  readonly note?: string;
}

/**
 * Finds out, after a fetch, where the branch is to begin; undefined when it is here. Never on another task's commits, as
 * long as there is a default branch.
 */
export async function findBeginning(
  { folder, branch, remote, baseBranch }: CheckoutTarget,
  defaultBranch: string | undefined,
): Promise<Beginning | undefined> {
  const ownRemote = `refs/remotes/${remote}/${branch}`;
  const refs = await readRefs(folder, `refs/heads/${branch}`, ownRemote);
  if (refs.has(`refs/heads/${branch}`)) return undefined;
  if (refs.has(ownRemote)) return { start: ownRemote, isItsRemote: true };

  const base = baseBranch ?? defaultBranch ?? 'main';
  checkBranchName(base);
  const wanted = await findNewest(folder, remote, base);
  const usual = defaultBranch && base !== defaultBranch && (await findNewest(folder, remote, defaultBranch));
  const isLeftOver = wanted?.isGone && usual && (await holds(folder, usual.start, wanted.start));
  if (wanted && !isLeftOver) return wanted;

  const trouble = `${remote} has no branch "${base}"`;
  const { commit } = await readHead(folder);
  const begin = (beginning: Beginning, place: string) => {
    return { ...beginning, trouble, note: `The new branch begins at ${place}: ${trouble}.` };
  };
  if (usual && !(commit && (await holds(folder, usual.start, commit)))) return begin(usual, `"${defaultBranch}"`);
  return commit ? begin({ start: commit }, 'the current commit') : { trouble };
}

interface Newest extends Beginning {
  readonly start: string;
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
    return { start: here, isGone, trouble: `${remote} has no branch "${base}"` };
  }
  if (!refs.has(here)) return { start: there, newestOf: base };
  const counts = await readGit(folder, 'rev-list', '--left-right', '--count', `${here}...${there}`);
  const [onlyHere, onlyThere] = counts.split('\t').map(Number);
  if (!onlyHere) return { start: there, newestOf: base };
  return { start: here, trouble: onlyThere ? `"${base}" and "${remote}/${base}" have diverged` : undefined };
}
