import { readGit } from '../git.ts';

/** Each commit that a branch has stood at here, with how it came there, the last one first: "<id> commit: Mend the form". */
export async function readHistory(folder: string, ref: string): Promise<readonly string[]> {
  return (await readGit(folder, 'reflog', 'show', '--format=%H %gs', ref, '--')).split('\n').filter(Boolean);
}
