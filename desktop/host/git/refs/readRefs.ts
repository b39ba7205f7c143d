import { readGit } from '../git.ts';

/** Which of these refs there are, by full name; with the name of another where one stands for it. */
export async function readRefs(folder: string, ...names: readonly string[]): Promise<ReadonlyMap<string, string>> {
  const lines = await readGit(folder, 'for-each-ref', '--format=%(refname) %(symref)', ...names);
  return new Map(lines.split('\n').map((line) => line.split(' ', 2) as [string, string]));
}
