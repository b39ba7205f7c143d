import { existsSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { refuseAgentFiles } from '../agentBranches.ts';
import { changeInTurn } from '../changeInTurn.ts';
import { isUnderWay } from '../changes/isUnderWay.ts';
import { type FileStatus, isInWay, isNewSecret, readStatus } from '../changes/readStatus.ts';
import { removeFile } from '../changes/removeFile.ts';
import { readGit } from '../git.ts';
import { completeFiles } from './completeFiles.ts';
import { enterBranch } from './enterBranch.ts';
import { fetchForCheckout, type CheckoutTarget } from './fetchForCheckout.ts';
import { findObstacles, isAmong } from './findObstacles.ts';
import { findStartPoint } from './findStartPoint.ts';
import { runCheckout } from './runCheckout.ts';
import { setAgentFilesAside } from './setAgentFilesAside.ts';
import { stashRemains } from './stashRemains.ts';

/**
 * Switches to a branch and discards all uncommitted changes, as soon as nothing else can stop the switch. New files with
 * secrets stay, unless the branch has something in their place. Where the person was asked about `lost` files, nothing is
 * discarded if others would be, too. Resolves to what the person should know.
 */
export async function forceCheckout(target: CheckoutTarget, lost?: readonly string[]): Promise<readonly string[]> {
  const { folder, branch } = target;
  const defaultBranch = await fetchForCheckout(target);
  return changeInTurn(folder, async () => {
    refuseAgentFiles(folder);
    // These hold more than uncommitted changes. A merge does not.
    if (await isUnderWay(folder, 'rebase-merge', 'rebase-apply', 'sequencer', 'BISECT_LOG')) {
      throw new Error('A rebase, a bisect or a series of picks is under way. Please finish or abort it first.');
    }
    const { files } = await readStatus(folder);
    const spared = lost ? files.filter(({ path }) => !lost.includes(path)) : [];
    const unasked = spared.filter(isInWay).map(({ path }) => path);
    if (unasked.length > 0) throw new Error(`More has changed meanwhile: ${unasked.join(', ')}`);
    const startPoint = await findStartPoint(target, defaultBranch);
    if (startPoint?.problem) throw new Error(startPoint.problem);
    await refuseOverOthers(folder, startPoint?.ref ?? `refs/heads/${branch}`, spared);
    return enterBranch(target, startPoint, async () => {
      // They are not among the changes that people are shown. In the middle of a merge, all is discarded as one.
      const before = await setAgentFilesAside(folder).catch(() => undefined);
      const how = ['--quiet', '--force', '--no-recurse-submodules'];
      await runCheckout(folder, { branch }, 'checkout', ...how, branch, '--').catch(async (error) => {
        throw before ? await stashRemains(folder, branch, before, error) : error;
      });
      // Not by `git clean`: what was ignored must stay, also when this branch does not ignore it.
      const left = new Set(untrackedOf((await readStatus(folder)).files));
      for (const path of untrackedOf(files)) if (left.has(path)) await removeFile(folder, path);
      await completeFiles(folder, ({ workTree }) => workTree !== '?');
    });
  });
}

/**
 * Ignored files stay, and so do other repositories within this one and what was `spared`: the branch must not write over
 * them.
 */
async function refuseOverOthers(folder: string, ref: string, spared: readonly FileStatus[]): Promise<void> {
  const present = await findObstacles(folder, ref);
  if (present.length === 0) return;
  const ignored = ['ls-files', '-z', '--others', '--ignored', '--exclude-standard', '--', ...present];
  const staying = (await readGit(folder, ...ignored)).split('\0').filter(Boolean);
  staying.push(...present.filter((path) => isInRepository(folder, path)));
  staying.push(...spared.map(({ path }) => path).filter((path) => isAmong(present, path)));
  if (staying.length > 0) throw new Error(`The branch would overwrite what is not its own: ${staying.join(', ')}`);
}

/** Whether a path lies in another repository within this one. */
function isInRepository(folder: string, path: string): boolean {
  const above = dirname(path);
  return above !== '.' && (existsSync(join(folder, above, '.git')) || isInRepository(folder, above));
}

/** Without those that hold secrets. */
function untrackedOf(files: readonly FileStatus[]): readonly string[] {
  return files.filter((file) => file.workTree === '?' && !isNewSecret(file)).map(({ path }) => path);
}
