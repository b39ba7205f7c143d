import { git, readGit } from '../git.ts';
import { containsCommit } from '../refs/containsCommit.ts';
import { deleteBranch } from '../refs/deleteBranch.ts';
import { readHead } from '../refs/readHead.ts';
import { readRefs } from '../refs/readRefs.ts';
import type { CheckoutSteps } from './checkoutSteps.ts';

/** Makes a branch for commits that were made on none, before a checkout leaves them behind. */
export async function keepCommits(folder: string, steps: CheckoutSteps, submodule?: string): Promise<void> {
  const { branch, commit } = await readHead(folder);
  if (branch) return;
  if (!commit) throw new Error('Git does not tell what is checked out'); // there is a commit wherever no branch is
  const held = ['--not', '--branches', '--remotes', '--tags'];
  if ((await readGit(folder, 'rev-list', '--max-count=1', commit, ...held)) === '') return;

  const name = `kept-${commit.slice(0, 8)}`;
  const isTaken = (await readRefs(folder, `refs/heads/${name}`)).has(`refs/heads/${name}`); // somebody has worked on there
  const kept = isTaken ? `kept-${commit}` : name;
  await git(folder, 'branch', '--no-track', kept, commit);
  steps.notes.push(`Commits made on no branch${submodule ? ` in "${submodule}"` : ''} are kept in "${kept}".`);
  steps.undo.push(async () => {
    if (await containsCommit(folder, 'HEAD', commit)) await deleteBranch(folder, kept, commit);
  });
}
