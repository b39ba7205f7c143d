import { detectDefaultBranch } from './detectDefaultBranch.ts';
import { git, readGit } from './git.ts';
import { readRefs } from './readRefs.ts';
import { checkBranchName } from './refNames.ts';

export interface CheckoutTarget {
  readonly folder: string;
  readonly branch: string;
  readonly remote: string;
  /** A new branch begins here; where others start when it is missing. */
  readonly baseBranch?: string;
}

/** Where a branch begins that is not here yet. */
export interface Beginning {
  /** None for the current commit, where there may be none. */
  readonly ref?: string;
  /** It is the remote's branch of the same name. */
  readonly isItsRemote?: boolean;
  readonly base?: string;
  /** Why the base is not the newest. */
  readonly baseTrouble?: string;
}

/** Finds out, after a fetch, where the branch is to begin; undefined when it is here. */
export async function findBeginning(target: CheckoutTarget): Promise<Beginning | undefined> {
  const { folder, branch, remote } = target;
  const ownRemote = `refs/remotes/${remote}/${branch}`;
  const refs = await readRefs(folder, `refs/heads/${branch}`, ownRemote);
  if (refs.has(`refs/heads/${branch}`)) return undefined;
  if (refs.has(ownRemote)) return { ref: ownRemote, isItsRemote: true };
  const base = target.baseBranch || (await detectDefaultBranch(folder, remote));
  checkBranchName(base);
  return { base, ...(await findNewest(folder, base, remote)) };
}

async function findNewest(folder: string, base: string, remote: string): Promise<Beginning> {
  const here = `refs/heads/${base}`;
  const there = `refs/remotes/${remote}/${base}`;
  const refs = await readRefs(folder, here, there);
  if (!refs.has(there)) {
    return { ref: refs.has(here) ? here : undefined, baseTrouble: `${remote} has no branch "${base}"` };
  }
  if (!refs.has(here)) return { ref: there };
  const counts = await readGit(folder, 'rev-list', '--left-right', '--count', `${here}...${there}`);
  const [onlyHere, onlyThere] = counts.split('\t').map(Number);
  if (!onlyHere) return { ref: there };
  return { ref: here, baseTrouble: onlyThere ? `"${base}" and "${remote}/${base}" have diverged` : undefined };
}

/** In every submodule that is there. It keeps its own changes, and fails where they are in the way. */
const FOLLOW = '[ "$(git rev-parse HEAD)" = "$sha1" ] || git checkout --quiet "$sha1"';

/**
 * Switches to the branch, which is made first where it is new: git would otherwise change the files before it finds that
 * it cannot.
 */
export async function enterBranch(
  { folder, branch, remote }: CheckoutTarget,
  beginning: Beginning | undefined,
  enter: () => Promise<unknown>,
): Promise<void> {
  const { ref, isItsRemote, base } = beginning ?? {};
  if (ref) await git(folder, 'branch', isItsRemote ? '--track' : '--no-track', branch, ref);
  try {
    await enter();
  } catch (error) {
    if (ref) await git(folder, 'branch', '-D', branch).catch(() => undefined); // kept when it is current already
    throw error;
  }
  if (base && ref === `refs/remotes/${remote}/${base}`) {
    // People compare with their own copy of the base. It stays as it is where another work tree has it open.
    await git(folder, 'branch', '--force', '--no-track', base, ref).catch(() => undefined);
  }
  // Else the next commit would take the submodules back to where they were.
  await git(folder, 'submodule', '--quiet', 'foreach', '--recursive', FOLLOW);
}
