import { checkoutKeeping } from './checkoutKeeping.ts';
import { git, gitWith, readGit } from './git.ts';
import { inTurn } from './inTurn.ts';
import { readStatus } from './readStatus.ts';

/** Enough for a large push on a slow line. One that hangs must end all the same. */
const PUSH_TIMEOUT_MS = 10 * 60_000;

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
}

/** Pushes this branch, whichever is current, and has it follow the remote's unless it follows one already. */
export async function publishBranch({ folder, remote }: Place, branch: string): Promise<void> {
  const ref = `refs/heads/${branch}`;
  const local = await commitAt(folder, ref);
  const published = await commitAt(folder, `refs/remotes/${remote}/${branch}`);
  if (published && !local) return; // made and pushed elsewhere
  // Not in turn: it may take long, and changes nothing here.
  const isPublished = published && local && (await holds(folder, published, local));
  if (!isPublished) await gitWith(folder, { timeoutMs: PUSH_TIMEOUT_MS }, 'push', remote, `${ref}:${ref}`);

  const upstream = await readGit(folder, 'for-each-ref', '--format=%(upstream)', ref);
  if (upstream.trim()) return;
  await inTurn(folder, async () => {
    await git(folder, 'config', `branch.${branch}.remote`, remote);
    await git(folder, 'config', `branch.${branch}.merge`, ref);
  });
}

/**
 * Removes a branch that adds nothing to the fetched base, here and on the remote; whoever is on it is put on the base.
 * Resolves to what was done, or to nothing when the branch stays: for its own commits, or for changes in the work tree.
 */
export async function removeEmptyBranch(place: Place, branch: string, base: string): Promise<string | undefined> {
  const { repo, folder, remote } = place;
  const ref = `refs/heads/${branch}`;
  const fetchedBase = `refs/remotes/${remote}/${base}`;
  const commit = await commitAt(folder, ref);
  if (branch === base || !commit || !(await holds(folder, fetchedBase, commit))) return undefined;
  const { files, branch: current } = await readStatus(folder);
  if (files.length > 0) return undefined;

  console.log(`[PR Creation] No commits on ${branch} in ${repo}, deleting branch`);
  if (current === branch) await checkoutKeeping({ folder, branch: base, remote });
  return inTurn(folder, async () => {
    if ((await commitAt(folder, ref)) !== commit) return undefined; // it has got a commit after all
    // The remote's goes first: when the program ends in between, the next run finds the local one and removes it.
    const published = await commitAt(folder, `refs/remotes/${remote}/${branch}`);
    if (published && (await holds(folder, fetchedBase, published))) {
      console.log(`[PR Creation] Deleting remote branch ${remote}/${branch}`);
      const asFetched = `--force-with-lease=${ref}:${published}`; // not if someone has pushed to it since
      await gitWith(folder, { timeoutMs: REMOVAL_TIMEOUT_MS }, 'push', asFetched, remote, `:${ref}`).catch(
        (error: Error) => console.log(`[PR Creation] Could not delete remote branch: ${error.message}`),
      );
    }
    await git(folder, 'branch', '-D', branch);
    const isOnBase = current === branch || current === base;
    return `Branch ${branch} deleted (no commits found).${isOnBase ? ` Switched back to ${base}.` : ''}`;
  });
}

/** The commit that a branch stands at; none when there is no such branch. */
async function commitAt(folder: string, ref: string): Promise<string | undefined> {
  const commit = await readGit(folder, 'rev-parse', '--verify', '--quiet', ref).catch(() => '');
  return commit.trim() || undefined;
}

/** Whether one commit's history has all of another's. */
async function holds(folder: string, whole: string, part: string): Promise<boolean> {
  return (await readGit(folder, 'rev-list', '--count', `${whole}..${part}`)).trim() === '0';
}
