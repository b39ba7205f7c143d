import { existsSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { refuseAgentFiles } from '../agentBranches.ts';
import { changeInTurn } from '../changeInTurn.ts';
import { isUnderWay } from '../changes/isUnderWay.ts';
import { readStatus } from '../changes/readStatus.ts';
import { removeFile } from '../changes/removeFile.ts';
import { kindAt, standsInWay } from '../changes/standsInWay.ts';
import { readGit } from '../git.ts';
import { completeFiles } from './completeFiles.ts';
import { enterBranch } from './enterBranch.ts';
import { fetchForCheckout, type CheckoutTarget } from './fetchForCheckout.ts';
import { findStartPoint } from './findStartPoint.ts';
import { runCheckout } from './runCheckout.ts';
import { setAgentFilesAside } from './setAgentFilesAside.ts';
import { stashRemains } from './stashRemains.ts';

/**
 * Switches to a branch and discards all uncommitted changes, as soon as nothing else can stop the switch. Resolves to what
 * the person should know.
 */
export async function forceCheckout(target: CheckoutTarget): Promise<readonly string[]> {
  const { folder, branch } = target;
  const defaultBranch = await fetchForCheckout(target);
  return changeInTurn(folder, async () => {
    refuseAgentFiles(folder);
    // These hold more than uncommitted changes. A merge does not.
    if (await isUnderWay(folder, 'rebase-merge', 'rebase-apply', 'sequencer', 'BISECT_LOG')) {
      throw new Error('A rebase, a bisect or a series of picks is under way. Please finish or abort it first.');
    }
    const startPoint = await findStartPoint(target, defaultBranch);
    if (startPoint?.problem) throw new Error(startPoint.problem);
    await refuseOverOthers(folder, startPoint?.ref ?? `refs/heads/${branch}`);
    const untracked = await readUntracked(folder);
    return enterBranch(target, startPoint, async () => {
      // They are not among the changes that people are shown. In the middle of a merge, all is discarded as one.
      const before = await setAgentFilesAside(folder).catch(() => undefined);
      const how = ['--quiet', '--force', '--no-recurse-submodules'];
      await runCheckout(folder, { branch }, 'checkout', ...how, branch, '--').catch(async (error) => {
        throw before ? await stashRemains(folder, branch, before, error) : error;
      });
      // Not by `git clean`: what was ignored must stay, also when this branch does not ignore it.
      const left = new Set(await readUntracked(folder));
      for (const path of untracked) if (left.has(path)) await removeFile(folder, path);
      await completeFiles(folder, ({ workTree }) => workTree !== '?');
    });
  });
}

/** Ignored files stay, and so do other repositories within this one: the branch must not write over them. */
async function refuseOverOthers(folder: string, ref: string): Promise<void> {
  // Files of the branch that are not here, or that git was to forget.
  const output = await readGit(folder, 'diff-index', '-z', '--name-only', '--no-renames', '--diff-filter=D', ref, '--');
  const missing = output.split('\0').filter(Boolean);
  const present = new Set<string>();
  for (const path of missing) {
    const there = (await standsInWay(folder, path)) ?? ((await kindAt(folder, path)) && path);
    if (there) present.add(there);
  }
  if (present.size === 0) return;
  const ignored = ['ls-files', '-z', '--others', '--ignored', '--exclude-standard', '--', ...present];
  const staying = (await readGit(folder, ...ignored)).split('\0').filter(Boolean);
  staying.push(...[...present].filter((path) => isInRepository(folder, path)));
  if (staying.length > 0) throw new Error(`The branch would overwrite what is not its own: ${staying.join(', ')}`);
}

/** Whether a path lies in another repository within this one. */
function isInRepository(folder: string, path: string): boolean {
  const above = dirname(path);
  return above !== '.' && (existsSync(join(folder, above, '.git')) || isInRepository(folder, above));
}

async function readUntracked(folder: string): Promise<readonly string[]> {
  const { files } = await readStatus(folder);
  return files.filter(({ workTree }) => workTree === '?').map(({ path }) => path);
}
