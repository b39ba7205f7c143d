import { join } from 'node:path';
import { gitWith, readGit } from '../git.ts';
import { fetchRemote } from '../refs/fetchRemote.ts';
import type { Place } from './pullRequestBranch.ts';
import { unpushedSubmodules } from './unpushedSubmodules.ts';

/** Enough for a large push on a slow line. One that hangs must end all the same. */
const TIMEOUT_MS = 10 * 60_000;

/** Pushes a branch, unless its submodules have commits on this machine alone. Resolves to what git says in its porcelain form. */
export async function pushBranch({ folder, remote }: Pick<Place, 'folder' | 'remote'>, ref: string): Promise<string> {
  const options = { timeoutMs: TIMEOUT_MS, failsWithOutput: true } as const; // why a branch was refused
  const push = () =>
    gitWith(folder, options, 'push', '--porcelain', '--recurse-submodules=check', remote, `${ref}:${ref}`);
  try {
    return await push();
  } catch (error) {
    const submodules = unpushedSubmodules((error as Error).message);
    if (submodules.length === 0) throw error;
    for (const path of submodules) await learnOfBranches(join(folder, path));
    return push();
  }
}

/** A clone of one branch, as many submodules are, doesn't note what it pushes to others. */
async function learnOfBranches(submodule: string): Promise<void> {
  try {
    const branches = await readGit(submodule, 'for-each-ref', '--format=%(refname:lstrip=2)', 'refs/heads');
    await fetchRemote(submodule, 'origin', ...branches.split('\n').filter(Boolean));
  } catch (error) {
    console.log(`Failed to fetch the submodule ${submodule}:`, error);
  }
}
