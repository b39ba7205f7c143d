import { existsSync } from 'node:fs';
import { join } from 'node:path';
import { readGit } from '../git.ts';
import { containsCommit } from '../refs/containsCommit.ts';
import type { FileStatus } from './readStatus.ts';
import { kindAt, standsInWay } from './standsInWay.ts';

export interface Submodule {
  /** Within the repository. */
  readonly path: string;
  readonly folder: string;
  /** Where the repository has it. */
  readonly commit: string;
}

/** The submodules that a commit has, as far as they are here. */
export async function submodulesAt(folder: string, commit: string): Promise<readonly Submodule[]> {
  const entries = (await readGit(folder, 'ls-tree', '-r', '-z', '--full-tree', commit)).split('\0');
  const submodules: Submodule[] = [];
  for (const entry of entries.filter((entry) => entry.startsWith('160000 '))) {
    const [, id, path] = entry.match(/^160000 commit (\S+)\t(.*)$/s)!;
    // A link may lead to a repository that is none of this one's.
    const isHere = !(await standsInWay(folder, path!)) && (await kindAt(folder, path!)) === 'folder';
    if (isHere && existsSync(join(folder, path!, '.git'))) {
      submodules.push({ path: path!, folder: join(folder, path!), commit: id! });
    }
  }
  return submodules;
}

/** What the index or a commit has of a submodule. */
type Entries = Pick<FileStatus, 'path' | 'committed' | 'staged'>;

/** Whether a submodule has no commit that would be new to the index, or none that builds on the one there. */
export function lagsBehind(folder: string, { path, staged }: Entries): Promise<boolean> {
  return isHeld(join(folder, path), staged, 'HEAD');
}

/** Whether a submodule was staged at a commit that the recorded one contains. */
export async function isStagedBack(folder: string, { path, committed, staged }: Entries): Promise<boolean> {
  return committed !== staged && isHeld(join(folder, path), committed, idOf(staged));
}

/** What is not even here cannot have been built on. */
async function isHeld(folder: string, entry: string | undefined, commit: string | undefined): Promise<boolean> {
  const recorded = idOf(entry);
  return Boolean(recorded && commit) && containsCommit(folder, recorded!, commit!).catch(() => true);
}

function idOf(entry: string | undefined): string | undefined {
  return entry?.match(/^160000 (.*)$/)?.[1];
}
