import type { CommitResult } from '#core/desktop/git.ts';
import { refuseAgentFiles } from '../agentBranches.ts';
import { git, readGit } from '../git.ts';
import { isUnderWay } from './isUnderWay.ts';
import { readChanges } from './readChanges.ts';
import { isNewSecret, refuseUnmerged, type FileStatus } from './readStatus.ts';
import { isStagedBack, lagsBehind } from './submodules.ts';
import { addToIndex, writeIndex } from './writeIndex.ts';

/** What a person has decided, by path. */
export interface Choice {
  readonly leftOut?: readonly string[] | undefined;
  /** New files with secrets that are to be committed. */
  readonly secrets?: readonly string[] | undefined;
}

/**
 * Commits all changed files of a repository, but for those that are left out: they stay as they are, staged or not. So
 * does everything when the commit fails, and a submodule that would be set back. `refuse` may throw once there is something
 * to commit.
 */
export async function commitChanges(
  folder: string,
  message: string,
  { leftOut, secrets: chosen }: Choice,
  refuse: () => void,
): Promise<Pick<CommitResult, 'commit' | 'secrets'>> {
  const { files, agentFiles, branch, commit, behind } = await readChanges(folder);
  const newSecrets = files.filter(isNewSecret).map(({ path }) => path);
  const secrets = newSecrets.filter((path) => !chosen?.includes(path));
  const staying = new Set([...(leftOut ?? []), ...secrets].flatMap(behind));
  const taken = files.filter((change) => !staying.has(change));
  if (taken.length === 0) return { secrets };
  refuse();
  refuseAgentFiles(folder);
  refuseUnmerged(files);
  if (!branch) throw new Error('No branch is checked out, and a commit outside of one is easily lost');

  const isMerge = await isUnderWay(folder, 'MERGE_HEAD');
  const lagging: FileStatus[] = [];
  const stagedBack: FileStatus[] = [];
  for (const change of taken.filter(({ isRepository, workTree }) => isRepository && workTree !== 'D')) {
    if (!(await lagsBehind(folder, change))) continue;
    lagging.push(change);
    if (!isMerge && (await isStagedBack(folder, change))) stagedBack.push(change);
  }
  const stagedAside = [...staying, ...stagedBack, ...(isMerge ? [] : agentFiles)].filter(
    ({ committed, staged }) => committed !== staged,
  );
  if (isMerge && stagedAside.length > 0) {
    throw new Error(`A merge is committed as a whole, with ${stagedAside.map(({ path }) => path).join(', ')}`);
  }

  const stageAsBefore = (changes: readonly FileStatus[]) =>
    writeIndex(folder, changes, 'staged').catch((error) => console.error('Failed to restore staging state:', error));
  try {
    await writeIndex(folder, stagedAside, 'committed');
    await addToIndex(
      folder,
      // One that git is to forget may still be there.
      taken.filter((change) => !lagging.includes(change) && (change.staged || change.workTree !== ' ')),
    );
    const staged = await readGit(folder, 'diff', '--cached', '--name-only', '--ignore-submodules=none');
    const fileCount = staged.split('\n').filter(Boolean).length; // git quotes a line's end within a name
    if (fileCount === 0 && !isMerge) {
      const repositories = taken.filter(({ isRepository }) => isRepository).map(({ path }) => path);
      const reason =
        stagedBack.length > 0 ? 'No commit sets a submodule back' : 'Commit in the repository itself first';
      if (repositories.length > 0) throw new Error(`${reason}: ${repositories.join(', ')}`);
      return { secrets };
    }
    await git(folder, 'commit', '--quiet', '--message', message);
    return { commit: { branch, fileCount }, secrets };
  } catch (error) {
    const now = await readGit(folder, 'rev-parse', '--verify', '--quiet', 'HEAD').catch(() => '');
    // It may have ended too early to say so, but not before the commit was made.
    if (now.trim() === (commit ?? '')) await stageAsBefore(taken);
    throw error;
  } finally {
    await stageAsBefore(stagedAside);
  }
}
