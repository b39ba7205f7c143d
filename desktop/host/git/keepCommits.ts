import { git, readGit } from './git.ts';
import { readHead } from './readHead.ts';
import { readRefs } from './readRefs.ts';

/**
 * Makes a branch for commits that were made on none, before a checkout leaves them behind. Resolves to its name, or to
 * nothing when they are held otherwise.
 */
export async function keepCommits(folder: string): Promise<string | undefined> {
  const { branch, commit } = await readHead(folder);
  if (branch || !commit) return undefined;
  const held = ['--not', '--branches', '--remotes', '--tags'];
  if ((await readGit(folder, 'rev-list', '--max-count=1', commit, ...held)) === '') return undefined;
  const name = `kept-${commit.slice(0, 8)}`;
  const isTaken = (await readRefs(folder, `refs/heads/${name}`)).has(`refs/heads/${name}`); // somebody has worked on there
  const kept = isTaken ? `kept-${commit}` : name;
  await git(folder, 'branch', '--no-track', kept, commit);
  return kept;
}
