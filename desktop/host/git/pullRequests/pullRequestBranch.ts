import { isTaskBranchName } from '#core/desktop/isTaskBranchName.ts';
import { agentTaskIn } from '../agentBranches.ts';
import { changeInTurn } from '../changeInTurn.ts';
import { hasChangesInWay, switchKeeping } from '../checkout/checkoutKeeping.ts';
import { gitWith, readGit } from '../git.ts';
import { commitAt } from '../refs/commitAt.ts';
import { containsCommit } from '../refs/containsCommit.ts';
import { deleteBranch } from '../refs/deleteBranch.ts';
import { fetchRemote } from '../refs/fetchRemote.ts';
import { followRemote } from '../refs/followRemote.ts';
import { readHead } from '../refs/readHead.ts';
import { hasOwnCommits } from './hasOwnCommits.ts';
import { pushBranch } from './pushBranch.ts';

/** How git marks a branch that the remote had already: https://git-scm.com/docs/git-push#_output */
const UP_TO_DATE = '=';

/** Others wait for their turn meanwhile. */
const REMOVAL_TIMEOUT_MS = 30_000;

/** A repository and the remote that its branch goes to. */
export interface Place {
  /** The repository's name. */
  readonly repo: string;
  readonly folder: string;
  readonly remote: string;
  /** What the remote is pushed to. */
  readonly address: string;
  /** What somebody chose for branches to begin at, and to return to. */
  readonly baseBranch?: string;
  /** The same of all projects: none of these branches is removed. */
  readonly allBases?: readonly (string | undefined)[];
}

/** Learns what the remote has. Resolves to whether that worked: another fetch under way is enough to fail one. */
export async function fetchPlace({ repo, folder, remote, baseBranch }: Place): Promise<boolean> {
  try {
    await fetchRemote(folder, remote, ...(baseBranch ? [baseBranch] : []));
    return true;
  } catch (error) {
    console.log(`Failed to fetch ${remote} of ${repo}:`, error);
    return false;
  }
}

/**
 * Pushes this branch, whichever is current, and has it follow the remote's unless it follows one already. When nothing
 * could be fetched, the push tells whether the remote is there. Resolves to whether the remote has got something new.
 */
export async function publishBranch(place: Place, branch: string, isFetched: boolean): Promise<boolean> {
  const { folder, remote } = place;
  const ref = `refs/heads/${branch}`;
  const local = await commitAt(folder, ref);
  const published = await commitAt(folder, `refs/remotes/${remote}/${branch}`);
  if (!local) {
    if (published) return false; // made and pushed elsewhere
    throw new Error(`There is no branch "${branch}"`);
  }
  const isKnownThere = published && (await containsCommit(folder, published, local));
  // The base has none of its own once it is pushed.
  if (!isKnownThere && !(await hasOwnCommits(place, branch))) throw new Error(`There are no commits on "${branch}"`);
  // Not in turn: it may take long, and changes nothing here.
  const pushed = isFetched && isKnownThere ? UP_TO_DATE : await pushBranch(place, ref);

  const upstream = await readGit(folder, 'for-each-ref', '--format=%(upstream)', ref);
  if (!upstream.trim()) await changeInTurn(folder, () => followRemote(folder, branch, remote));
  return !pushed.split('\n').some((line) => line.startsWith(UP_TO_DATE));
}

/**
 * Takes whoever is on a branch that adds nothing to the fetched base back to that base, and removes the branch, here and on
 * the remote, if this program named it: one that a person named may be anybody's. Resolves to what was done, or to nothing
 * when the branch has commits of its own, or is still in use: by an agent, or for changes in the work tree.
 */
export function removeEmptyBranch(place: Place, branch: string, base: string): Promise<string | undefined> {
  const { repo, folder, remote, allBases = [] } = place;
  const fetchedBase = `refs/remotes/${remote}/${base}`;
  const ref = `refs/heads/${branch}`;
  return changeInTurn(folder, async () => {
    const commit = await commitAt(folder, ref);
    if (branch === base || !commit || !(await containsCommit(folder, fetchedBase, commit))) return undefined;
    if (await hasChangesInWay(folder)) return undefined;
    const { branch: current } = await readHead(folder);
    if (current === branch && agentTaskIn(folder)) return undefined;

    if (current === branch) await switchKeeping({ folder, branch: base, remote });
    const isOnBase = current === branch || current === base;
    const where = isOnBase ? ` Switched back to ${base}.` : '';
    if (!isTaskBranchName(branch) || allBases.includes(branch) || (await isInWorkTree(folder, ref))) {
      return `No commits on ${branch} to publish.${where}`;
    }
    console.log(`[PR Creation] No commits on ${branch} in ${repo}, deleting branch`);
    // The remote's goes first: when the program ends in between, the next run finds the local one and removes it.
    const published = await commitAt(folder, `refs/remotes/${remote}/${branch}`);
    if (published && (await containsCommit(folder, fetchedBase, published))) {
      console.log(`[PR Creation] Deleting remote branch ${remote}/${branch}`);
      const asFetched = `--force-with-lease=${ref}:${published}`; // not if someone has pushed to it since
      await gitWith(folder, { timeoutMs: REMOVAL_TIMEOUT_MS }, 'push', asFetched, remote, `:${ref}`).catch(
        (error: Error) => console.log(`[PR Creation] Could not delete remote branch: ${error.message}`),
      );
    }
    if (!(await deleteBranch(folder, branch, commit))) return undefined;
    return `Branch ${branch} deleted (no commits found).${where}`;
  });
}

/** Whether a branch is checked out, be it in another work tree of the repository. */
async function isInWorkTree(folder: string, ref: string): Promise<boolean> {
  return (await readGit(folder, 'for-each-ref', '--format=%(worktreepath)', ref)).trim() !== '';
}
