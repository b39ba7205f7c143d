import { readGit } from '../git.ts';

/** Whether one commit's history has all of another's. Fails when either of them is not here. */
export async function holds(folder: string, whole: string, part: string): Promise<boolean> {
  return (await readGit(folder, 'rev-list', '--count', `${whole}..${part}`)).trim() === '0';
}
