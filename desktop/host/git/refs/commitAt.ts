import { readGit } from '../git.ts';

/** The commit that a ref stands at; none when there is no such ref. */
export async function commitAt(folder: string, ref: string): Promise<string | undefined> {
  const commit = await readGit(folder, 'rev-parse', '--verify', '--quiet', ref).catch(() => '');
  return commit.trim() || undefined;
}
