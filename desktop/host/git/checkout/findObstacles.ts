import { kindAt, standsInWay } from '../changes/standsInWay.ts';
import { readGit } from '../git.ts';

/** The files and folders that stand where a branch has files of its own which git does not know of here. */
export async function findObstacles(folder: string, ref: string): Promise<readonly string[]> {
  // Files of the branch that are not here, or that git was to forget.
  const output = await readGit(folder, 'diff-index', '-z', '--name-only', '--no-renames', '--diff-filter=D', ref, '--');
  const present = new Set<string>();
  for (const path of output.split('\0').filter(Boolean)) {
    const there = (await standsInWay(folder, path)) ?? ((await kindAt(folder, path)) && path);
    if (there) present.add(there);
  }
  return [...present];
}

/** Whether a file is an obstacle, or lies in one. */
export function isAmong(obstacles: readonly string[], path: string): boolean {
  return obstacles.some((obstacle) => `${path}/`.startsWith(`${obstacle}/`));
}
