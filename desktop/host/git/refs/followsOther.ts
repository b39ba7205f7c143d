import { readGit } from '../git.ts';

/** Whether a branch follows another one than the remote's of the same name, which is then not the one to compare it with. */
export async function followsOther(folder: string, branch: string, remote: string): Promise<boolean> {
  const upstream = (await readGit(folder, 'for-each-ref', '--format=%(upstream)', `refs/heads/${branch}`)).trim();
  return upstream !== '' && upstream !== `refs/remotes/${remote}/${branch}`;
}
