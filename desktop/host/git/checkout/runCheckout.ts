import { git } from '../git.ts';
import { readHead, type Head } from '../refs/readHead.ts';

/**
 * Runs a git command that is to check out a branch, or a commit. Git says that it failed also when a hook did afterwards:
 * resolves to that error, if all else is done.
 */
export async function runCheckout(
  folder: string,
  { branch, commit }: Partial<Head>,
  ...args: readonly string[]
): Promise<unknown> {
  try {
    await git(folder, ...args);
  } catch (error) {
    const now = await readHead(folder);
    if (branch ? now.branch !== branch : now.commit !== commit) throw error;
    console.error(`A hook failed after the checkout in ${folder}:`, error);
    return error;
  }
}

/** Unlike `git checkout`, this refuses to leave a merge, a rebase or a bisect, and spares ignored files. */
export function switchTo(folder: string, head: Partial<Head>): Promise<unknown> {
  const where = head.branch ? [head.branch] : ['--detach', head.commit!];
  return runCheckout(folder, head, 'switch', '--quiet', '--no-overwrite-ignore', '--no-recurse-submodules', ...where);
}
