import { rm, rmdir } from 'node:fs/promises';
import { dirname, join } from 'node:path';

/** Removes a file, and the folders that it leaves empty. */
export async function removeFile(folder: string, path: string): Promise<void> {
  await rm(join(folder, path), { force: true });
  for (let above = dirname(path); above !== '.'; above = dirname(above)) {
    try {
      await rmdir(join(folder, above));
    } catch {
      return; // something else is in it
    }
  }
}
