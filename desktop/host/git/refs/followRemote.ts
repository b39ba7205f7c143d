import { git } from '../git.ts';

/** Has a branch follow the remote's of the same name, also where a clone of one branch does not know that one. */
export async function followRemote(folder: string, branch: string, remote: string): Promise<void> {
  await git(folder, 'config', `branch.${branch}.remote`, remote);
  await git(folder, 'config', `branch.${branch}.merge`, `refs/heads/${branch}`);
}
