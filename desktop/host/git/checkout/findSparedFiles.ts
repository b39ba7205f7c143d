import { isInWay, type FileStatus } from '../changes/readStatus.ts';
import { detectDefaultBranch } from '../refs/detectDefaultBranch.ts';
import type { CheckoutTarget } from './fetchForCheckout.ts';
import { findObstacles, isAmong } from './findObstacles.ts';
import { findStartPoint } from './findStartPoint.ts';

/**
 * Which changed files a forced checkout leaves: new ones with secrets, unless the branch has something in their place. The
 * branch is taken as it was last fetched, since somebody waits for the answer.
 */
export async function findSparedFiles(
  target: CheckoutTarget,
  files: readonly FileStatus[],
): Promise<readonly string[]> {
  const secrets = files.filter((file) => !isInWay(file)).map(({ path }) => path);
  if (secrets.length === 0) return [];
  // Where the branch can't be told, no checkout writes over a file that was to be spared.
  const obstacles = await findObstaclesOf(target).catch(() => []);
  return secrets.filter((path) => !isAmong(obstacles, path));
}

async function findObstaclesOf(target: CheckoutTarget): Promise<readonly string[]> {
  const { folder, branch, remote } = target;
  const startPoint = await findStartPoint(target, await detectDefaultBranch(folder, remote));
  return findObstacles(folder, startPoint?.ref ?? `refs/heads/${branch}`);
}
