import { existsSync } from 'node:fs';
import { rm, rmdir } from 'node:fs/promises';
import { dirname, join, resolve } from 'node:path';
import { enterBranch, findBeginning, type CheckoutTarget } from './checkoutBranch.ts';
import { fetchRemote, git, readGit } from './git.ts';
import { inTurn } from './inTurn.ts';
import { readStatus } from './readStatus.ts';

/** Switches to a branch and discards all uncommitted changes, as soon as nothing else can stop the switch. */
export async function forceCheckout(target: CheckoutTarget): Promise<void> {
  await fetchRemote(target.folder, target.remote);
  await inTurn(target.folder, async () => {
    const folder = (await readGit(target.folder, 'rev-parse', '--show-toplevel')).trimEnd();
    await refuseLongJobs(folder);
    const beginning = await findBeginning(target);
    if (beginning?.baseTrouble) throw new Error(beginning.baseTrouble);
    await refuseOverIgnored(folder, beginning?.ref ?? `refs/heads/${target.branch}`);
    const untracked = await readUntracked(folder);
    await enterBranch(target, beginning, async () => {
      await git(folder, 'checkout', '--force', '--no-recurse-submodules', target.branch, '--');
      // Not by `git clean`: what was ignored must stay, also when this branch does not ignore it.
      const left = new Set(await readUntracked(folder));
      for (const path of untracked) if (left.has(path)) await remove(folder, path);
    });
  });
}

/** They hold more than uncommitted changes. A merge does not. */
const LONG_JOBS = ['rebase-merge', 'rebase-apply', 'sequencer', 'BISECT_LOG'];

async function refuseLongJobs(folder: string): Promise<void> {
  const paths = await readGit(folder, 'rev-parse', ...LONG_JOBS.flatMap((name) => ['--git-path', name]));
  if (paths.split(/\r?\n/).some((path) => path && existsSync(resolve(folder, path)))) {
    throw new Error('A rebase, a bisect or a series of picks is under way. Please finish or abort it first.');
  }
}

/** Ignored files stay, so the branch must not bring files of the same names. */
async function refuseOverIgnored(folder: string, ref: string): Promise<void> {
  const added = await readGit(folder, 'diff-tree', '-r', '-z', '--name-only', '--diff-filter=A', 'HEAD', ref);
  const present = added.split('\0').filter((path) => path && existsSync(join(folder, path)));
  if (present.length === 0) return;
  const ignored = ['ls-files', '-z', '--others', '--ignored', '--exclude-standard', '--', ...present];
  const paths = (await readGit(folder, ...ignored)).split('\0').filter(Boolean);
  if (paths.length > 0) throw new Error(`The branch would overwrite ignored files: ${paths.join(', ')}`);
}

/** Without other repositories that lie within this one. */
async function readUntracked(folder: string): Promise<readonly string[]> {
  const { files } = await readStatus(folder);
  return files.filter(({ index, path }) => index === '?' && !path.endsWith('/')).map(({ path }) => path);
}

/** Removes a file, and the folders that it leaves empty. */
async function remove(folder: string, path: string): Promise<void> {
  await rm(join(folder, path), { force: true });
  for (let above = dirname(path); above !== '.'; above = dirname(above)) {
    try {
      await rmdir(join(folder, above));
    } catch {
      return; // something else is in it
    }
  }
}
