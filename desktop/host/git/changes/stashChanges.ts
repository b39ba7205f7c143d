import { mkdtemp, readdir, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { gitWith, readGit } from '../git.ts';
import { isUnderWay } from './isUnderWay.ts';
import { refuseUnmerged, type FileStatus, type Status } from './readStatus.ts';
import { kindAt, standsInWay } from './standsInWay.ts';
import { addToIndex, feedIndex, writeIndex } from './writeIndex.ts';

/** A stash needs an author, also where a person has not told git of one. */
const STASHER = {
  GIT_AUTHOR_NAME: 'Tallowmere',
  GIT_AUTHOR_EMAIL: 'stash@localhost',
  GIT_COMMITTER_NAME: 'Tallowmere',
  GIT_COMMITTER_EMAIL: 'stash@localhost',
};

/** The other changes are stashed by then, if there are any. */
class SubmodulesStay extends Error {
  constructor(
    paths: readonly string[],
    readonly hasStashed: boolean,
  ) {
    super(`Not stashed, as a repository of its own: ${paths.join(', ')}`);
  }
}

/** Whether a stash that failed has put away a part of the changes. */
export const hasStashedPart = (error: unknown): boolean => error instanceof SubmodulesStay && error.hasStashed;

/**
 * Moves some of a repository's changes into a stash entry. `git stash` would take staged changes of other files along,
 * and delete what is written while it runs. So the entry is built aside, in the form that `git stash pop` knows; only
 * then do the files go back to the last commit, on condition that each is still as it was saved.
 */
export async function stashChanges(
  folder: string,
  { branch, commit, files }: Status,
  changes: readonly FileStatus[],
  name: string,
): Promise<void> {
  if (!commit) throw new Error('There is no commit yet that the files could go back to');
  refuseUnmerged(files);
  if (await isUnderWay(folder, 'MERGE_HEAD', 'CHERRY_PICK_HEAD', 'REVERT_HEAD', 'rebase-merge', 'rebase-apply')) {
    throw new Error('A merge or a rebase is under way. Please finish or abort it first.');
  }
  const repositories = changes.filter(({ isRepository }) => isRepository).map(({ path }) => path);
  const own = await findOnDisk(
    folder,
    changes.filter(({ isRepository }) => !isRepository),
  );
  const aside = await mkdtemp(join(tmpdir(), 'stash-'));
  try {
    if (own.length > 0) await moveIntoStash(folder, { commit, branch, changes: own, name, aside });
  } finally {
    await rm(aside, { recursive: true, force: true });
  }
  if (repositories.length > 0) throw new SubmodulesStay(repositories, own.length > 0);
}

interface StashEntry {
  readonly commit: string;
  readonly branch: string | undefined;
  readonly changes: readonly FileStatus[];
  readonly name: string;
  /** A folder for the indexes that the entry is built with. */
  readonly aside: string;
}

async function moveIntoStash(folder: string, { commit, branch, changes, name, aside }: StashEntry): Promise<void> {
  const index = { GIT_INDEX_FILE: join(aside, 'index') };
  const untrackedIndex = { GIT_INDEX_FILE: join(aside, 'untracked') };
  const run = async (env: Readonly<Record<string, string>>, ...args: readonly string[]) =>
    (await gitWith(folder, { env }, ...args)).trim();
  const save = (tree: string, message: string, ...parents: readonly string[]) =>
    run(STASHER, 'commit-tree', tree, '-m', message, ...parents.flatMap((parent) => ['-p', parent]));

  const isKnown = ({ committed, staged }: FileStatus) => Boolean(committed ?? staged);
  const known = changes.filter(isKnown);
  const untracked = changes.filter((change) => !isKnown(change));
  await run(index, 'read-tree', commit);
  await writeIndex(folder, known, 'staged', index);
  const parents = [commit, await save(await run(index, 'write-tree'), `index: ${name}`, commit)];
  await addToIndex(folder, known, index);
  const workTree = await run(index, 'write-tree');
  if (untracked.length > 0) {
    await addToIndex(folder, untracked, untrackedIndex);
    parents.push(await save(await run(untrackedIndex, 'write-tree'), `untracked files: ${name}`));
    await addToIndex(folder, untracked, index);
  }
  const message = `On ${branch ?? '(no branch)'}: ${name}`;
  const entry = await save(workTree, message, ...parents);

  const everything = await run(index, 'write-tree');
  await refuseOthers(folder, changes, commit, everything);
  const goBack = (...options: readonly string[]) =>
    run(index, 'read-tree', ...options, '-m', '-u', '--no-recurse-submodules', everything, commit);
  await goBack('--dry-run');
  await run(STASHER, 'stash', 'store', '--message', message, entry);
  try {
    await writeIndex(folder, changes, 'committed');
    await goBack();
    await overlookMissing(folder, changes);
  } catch (error) {
    throw new Error(`${(error as Error).message}\nAll changes are kept in the stash "${name}".`, { cause: error });
  }
}

/**
 * The changes with what git does not tell, since it ignores the file: one that it is to forget may still be there, and
 * some may stand where a deleted file or its folder was. All of them would be overwritten.
 */
async function findOnDisk(folder: string, changes: readonly FileStatus[]): Promise<readonly FileStatus[]> {
  const paths = new Set(changes.map(({ path }) => path));
  return Promise.all(
    changes.map(async (change) => {
      const { path, committed } = change;
      if (!committed) return change;
      const above = await standsInWay(folder, path);
      const kind = above ? undefined : await kindAt(folder, path);
      const obstacles = above ? [above] : kind === 'folder' ? await listFiles(folder, path) : [];
      const staying = obstacles.find((obstacle) => !paths.has(obstacle));
      if (staying) throw new Error(`"${staying}" is in the way of "${path}"`);
      return { ...change, workTree: kind === 'file' ? 'M' : 'D' };
    }),
  );
}

/** All files below a path, also those of other repositories. */
async function listFiles(folder: string, path: string): Promise<readonly string[]> {
  const entries = await readdir(join(folder, path), { withFileTypes: true });
  const found = entries.map((entry) => {
    const below = `${path}/${entry.name}`;
    return entry.isDirectory() ? listFiles(folder, below) : [below];
  });
  return (await Promise.all(found)).flat();
}

/** A file cannot be saved without the folder that it replaced, nor the other way round. */
async function refuseOthers(folder: string, changes: readonly FileStatus[], commit: string, everything: string) {
  const paths = new Set(changes.map(({ path }) => path));
  const differing = await readGit(folder, 'diff-tree', '-r', '-z', '--name-only', '--no-renames', commit, everything);
  const other = differing.split('\0').find((path) => path && !paths.has(path));
  if (other) throw new Error(`"${other}" has to be stashed too, as another file took its place`);
}

/** A sparse checkout takes files back out of the work tree that it leaves out: nobody deleted them. */
async function overlookMissing(folder: string, changes: readonly FileStatus[]): Promise<void> {
  const missing: string[] = [];
  for (const { path, committed } of changes) if (committed && !(await kindAt(folder, path))) missing.push(path);
  if (missing.length === 0) return;
  const isSparse = await readGit(folder, 'config', '--type=bool', 'core.sparseCheckout').catch(() => 'false');
  if (isSparse.trim() === 'true') await feedIndex(folder, ['--skip-worktree', '--stdin'], missing);
}
