import { rmdir } from 'node:fs/promises';
import { join } from 'node:path';
import { gitWith } from '../git.ts';
import type { FileStatus } from './readStatus.ts';
import { removeFile } from './removeFile.ts';
import { kindAt, standsInWay } from './standsInWay.ts';
import { writeIndex } from './writeIndex.ts';

/**
 * Gives paths back what the last commit has there, in the index and in the work tree: nothing, for a new file. Resolves
 * to the changes that could not be discarded, each with the reason.
 */
export async function discardChanges(
  folder: string,
  changes: readonly FileStatus[],
): Promise<ReadonlyMap<FileStatus, Error>> {
  const failures = new Map<FileStatus, Error>();
  const cleared: FileStatus[] = [];
  // New files first: one may stand where a deleted file was, or a folder above it.
  const inOrder = [...changes.filter(isNew), ...changes.filter((change) => !isNew(change))];
  for (const change of inOrder) {
    await clear(folder, change).then(
      () => cleared.push(change),
      (error) => failures.set(change, error),
    );
  }
  try {
    await restore(folder, cleared);
  } catch {
    // One by one takes long, but tells which of them it is about.
    for (const change of cleared) await restore(folder, [change]).catch((error) => failures.set(change, error));
  }
  return failures;
}

const isNew = ({ committed }: FileStatus) => !committed;

/** Removes a new file, or makes room for a committed one. */
async function clear(folder: string, change: FileStatus): Promise<void> {
  const { path, workTree, isRepository } = change;
  if (isRepository) throw new Error('A repository of its own. Discard its changes there.');
  if (isNew(change) && workTree === 'D') return; // it is in the index alone
  const obstacle = await standsInWay(folder, path);
  if (obstacle) throw new Error(`"${obstacle}" is in the way`);
  if (isNew(change)) return removeFile(folder, path);
  if ((await kindAt(folder, path)) === 'folder') {
    await rmdir(join(folder, path)).catch(() => {
      throw new Error('A folder with other files is in the way');
    });
  }
}

async function restore(folder: string, changes: readonly FileStatus[]): Promise<void> {
  const known = changes.filter(({ index }) => index !== '?');
  await writeIndex(folder, known, 'committed');
  const paths: string[] = [];
  for (const change of changes) {
    const { path, staged, workTree } = change;
    // A file that git was to forget, and ignores since, is nobody's change: nobody was asked about it.
    const isIgnored = !staged && workTree === ' ' && (await kindAt(folder, path));
    if (!isNew(change) && !isIgnored) paths.push(`${path}\0`);
  }
  if (paths.length === 0) return;
  await gitWith(folder, { input: paths.join('') }, 'checkout-index', '--force', '-u', '-z', '--stdin');
}
