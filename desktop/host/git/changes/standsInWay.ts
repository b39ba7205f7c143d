import { lstat } from 'node:fs/promises';
import { join } from 'node:path';

/**
 * What stands where a folder above the path should be: a file, or a link, which may lead out of the repository. Git would
 * delete it to restore the path, and a deletion through the link would hit somebody else's file.
 */
export async function standsInWay(folder: string, path: string): Promise<string | undefined> {
  for (let end = path.indexOf('/'); end >= 0; end = path.indexOf('/', end + 1)) {
    const above = path.slice(0, end);
    const kind = await kindAt(folder, above);
    if (kind === 'file') return above;
    if (!kind) return undefined;
  }
  return undefined;
}

/** A link is a file. */
export async function kindAt(folder: string, path: string): Promise<'file' | 'folder' | undefined> {
  try {
    return (await lstat(join(folder, path))).isDirectory() ? 'folder' : 'file';
  } catch (error) {
    if ((error as NodeJS.ErrnoException).code === 'ENOENT') return undefined;
    throw error;
  }
}
