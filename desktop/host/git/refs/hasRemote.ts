import { readGit } from '../git.ts';

/** Whether a repository knows this remote, or any: without one nothing can be fetched, and what is here is the newest. */
export async function hasRemote(folder: string, name?: string): Promise<boolean> {
  const remotes = (await readGit(folder, 'remote')).split('\n').filter(Boolean);
  return name === undefined ? remotes.length > 0 : remotes.includes(name);
}
