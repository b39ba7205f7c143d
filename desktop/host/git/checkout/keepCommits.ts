import type { Course } from './enterBranch.ts';
import { git, readGit } from '../git.ts';
import { holds } from '../refs/containsCommit.ts';
import { readHead } from '../refs/readHead.ts';
import { readRefs } from '../refs/readRefs.ts';

/** Makes a branch for commits that were made on none, before a checkout leaves them behind. */
export async function keepCommits(folder: string, course: Course, submodule?: string): Promise<void> {
  const { branch, commit } = await readHead(folder);
  if (branch || !commit) return;
  const held = ['--not', '--branches', '--remotes', '--tags'];
  if ((await readGit(folder, 'rev-list', '--max-count=1', commit, ...held)) === '') return;

  const name = `kept-${commit.slice(0, 8)}`;
  const isTaken = (await readRefs(folder, `refs/heads/${name}`)).has(`refs/heads/${name}`); // somebody has worked on there
  const kept = isTaken ? `kept-${commit}` : name;
  await git(folder, 'branch', '--no-track', kept, commit);
  course.notes.push(`Commits made on no branch${submodule ? ` in "${submodule}"` : ''} are kept in "${kept}".`);
  course.waysBack.push(async () => {
    if (await holds(folder, 'HEAD', commit)) await git(folder, 'branch', '-D', kept);
  });
}
