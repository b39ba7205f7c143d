import type { CheckoutTarget } from './fetchForCheckout.ts';
import type { Beginning } from './findStartPoint.ts';
import { followRemote } from '../refs/followRemote.ts';
import { git } from '../git.ts';
import { keepCommits } from './keepCommits.ts';
import { moveSubmodules } from './moveSubmodules.ts';
import { readHead } from '../refs/readHead.ts';

/** What the steps of a checkout leave for its end. */
export interface Course {
  /** What the person should know, a sentence each. */
  readonly notes: string[];
  /** How each step is taken back. */
  readonly waysBack: (() => Promise<unknown>)[];
}

/**
 * Puts a repository on the branch by `enter`, once all is ready that can fail: the branch, which is made where it is new,
 * branches for commits that were made on none, and the submodules, which go ahead. If one of them fails, all return to
 * where they were. Resolves to what the person should know.
 */
export async function enterBranch(
  { folder, branch, remote }: CheckoutTarget,
  beginning: Beginning | undefined,
  enter: () => Promise<unknown>,
): Promise<readonly string[]> {
  const course: Course = { notes: beginning?.note ? [beginning.note] : [], waysBack: [] };
  const isFirst = beginning && !beginning.start;
  let isEntering = false;
  try {
    if (beginning?.start) {
      await makeBranch(folder, branch, remote, beginning);
      course.waysBack.push(() => git(folder, 'branch', '-D', branch));
    }
    await keepCommits(folder, course);
    if (!isFirst) await moveSubmodules(folder, `refs/heads/${branch}`, course);
    isEntering = true;
    await enter();
  } catch (error) {
    // Once the repository is on the branch, all that came before belongs to it.
    if (isEntering && (await readHead(folder)).branch === branch) throw error;
    throw await goBack(course, error as Error);
  }
  if (beginning?.newestOf) {
    // People compare with their own copy of the base. It stays as it is where another work tree has it open.
    const { newestOf, start } = beginning;
    await git(folder, 'branch', '--force', '--no-track', newestOf, start!).catch(() => undefined);
  }
  return course.notes;
}

/** Git would otherwise change the files before it finds that it cannot. */
async function makeBranch(folder: string, branch: string, remote: string, { start, isItsRemote }: Beginning) {
  if (!isItsRemote) return git(folder, 'branch', '--no-track', branch, start!);
  try {
    await git(folder, 'branch', '--track', branch, start!);
  } catch {
    // In a clone of one branch, git does not take the remote's others for branches.
    await git(folder, 'branch', '--no-track', branch, start!);
    await followRemote(folder, branch, remote);
  }
}

/** Takes the steps back, the last one first, and resolves to the error that the person is to see. */
async function goBack({ waysBack }: Course, error: Error): Promise<Error> {
  const failures: string[] = [];
  for (const wayBack of waysBack.toReversed()) {
    await wayBack().catch((failure: Error) => failures.push(failure.message));
  }
  if (failures.length === 0) return error;
  return new Error(`${error.message}\nNot all is as it was: ${failures.join('\n')}`, { cause: error });
}
