import { rm, rmdir } from 'node:fs/promises';
import { join } from 'node:path';
import { gitWith } from './git.ts';
import type { FileStatus } from './readStatus.ts';
import { kindAt, standsInWay } from './standsInWay.ts';
import { writeIndex } from './writeIndex.ts';

/** Gives a path back what the last commit has there, in the index and in the work tree: nothing, when it is a new file. */
export async function discardChange(folder: string, change: FileStatus): Promise<void> {
  const { path, committed, staged, index, workTree, isRepository } = change;
  if (isRepository) throw new Error('A repository of its own. Discard its changes there.');
  const isGone = workTree === 'D';
  if (committed || !isGone) {
    const obstacle = await standsInWay(folder, path);
    if (obstacle) throw new Error(`"${obstacle}" is in the way`);
  }
  if (!committed) {
    if (!isGone) await rm(join(folder, path), { force: true });
    if (index !== '?') await writeIndex(folder, [{ path, entry: undefined }]);
    return;
  }

  const kind = await kindAt(folder, path);
  if (kind === 'folder') {
    await rmdir(join(folder, path)).catch(() => {
      throw new Error('A folder with other files is in the way');
    });
  }
  await writeIndex(folder, [{ path, entry: committed }]);
  // A file that git was to forget, and ignores since, is nobody's change: nobody was asked about it.
  const isIgnored = kind === 'file' && !staged && workTree === ' ';
  if (!isIgnored) await gitWith(folder, { input: `${path}\0` }, 'checkout-index', '--force', '-u', '-z', '--stdin');
}
