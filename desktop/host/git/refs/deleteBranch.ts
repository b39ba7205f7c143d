import { git } from '../git.ts';
import { commitAt } from './commitAt.ts';

/** Deletes a branch as long as it stands at this commit: what somebody has added since stands nowhere else. Tells whether it did. */
export async function deleteBranch(folder: string, branch: string, commit: string | undefined): Promise<boolean> {
  if (!commit || (await commitAt(folder, `refs/heads/${branch}`)) !== commit) return false;
  await git(folder, 'branch', '-D', branch);
  return true;
}
