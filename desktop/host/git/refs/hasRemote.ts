import { readGit } from '../git.ts';

/** Whether a repository knows of any other: else nothing can be fetched, and what is here is the newest. */
export async function hasRemote(folder: string): Promise<boolean> {
  return (await readGit(folder, 'remote')).trim() !== '';
}
