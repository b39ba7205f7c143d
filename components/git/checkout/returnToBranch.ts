import { isOnBranch } from '../projectRepositories.ts';
import { checkoutBranch } from './checkoutBranch.ts';

/**
 * Does what may take a branch away that has no commits yet. Whoever has gone on with its task by then would work on the
 * base without knowing: they are put back on the branch, if that is where they were.
 */
export async function returnToBranch(
  branch: string,
  projectId: string,
  isGoingOn: () => boolean,
  publish: () => Promise<void>,
): Promise<void> {
  const wasOnBranch = await isOnBranch(branch, projectId);
  await publish();
  if (wasOnBranch && isGoingOn() && !(await isOnBranch(branch, projectId))) {
    await checkoutBranch(branch, projectId, { isTimerRunning: true });
  }
}
