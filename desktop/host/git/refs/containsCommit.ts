import { readGit } from '../git.ts';

/** Whether a commit is part of the history of another, or is that one. Fails when either of them is not here. */
export async function containsCommit(folder: string, history: string, commit: string): Promise<boolean> {
  return (await readGit(folder, 'rev-list', '--count', `${history}..${commit}`)).trim() === '0';
}
