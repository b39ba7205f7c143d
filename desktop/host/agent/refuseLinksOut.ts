import { lstatSync, realpathSync } from 'node:fs';
import { isAbsolute, join, relative, sep } from 'node:path';
import { gitWith } from '../git/git.ts';

/** Fails when one of the paths in a folder is a link out of its repository: somebody else's file would be read or changed. */
export async function refuseLinksOut(folder: string, paths: readonly string[]): Promise<void> {
  const links = paths
    .map((path) => join(folder, path))
    .filter((path) => lstatSync(path, { throwIfNoEntry: false })?.isSymbolicLink());
  if (links.length === 0) return;
  const anywhere = { env: { GIT_CEILING_DIRECTORIES: undefined } }; // the repository may begin further up
  const repository = await gitWith(folder, anywhere, 'rev-parse', '--show-toplevel').catch(() => folder);
  const top = realpathSync.native(repository.replace(/\r?\n$/, '')); // `native` gives names as they are written, also where case is ignored
  for (const link of links) {
    if (!leadsInto(top, link)) throw new Error(`${link} is a link that leads out of the repository. Remove it first.`);
  }
}

/** Whether a link leads to files of a repository, to which git's own don't belong. */
function leadsInto(top: string, link: string): boolean {
  try {
    const way = relative(top, realpathSync.native(link));
    const steps = way.toLowerCase().split(sep);
    return !isAbsolute(way) && steps[0] !== '..' && !steps.includes('.git');
  } catch {
    return false; // to nothing, where a file would be made
  }
}
