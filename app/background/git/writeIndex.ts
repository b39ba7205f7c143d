import { gitWith } from './git.ts';
import type { FileStatus } from './readStatus.ts';

interface IndexEntry {
  readonly path: string;
  /** "<mode> <id>"; without it the index no longer holds the path. */
  readonly entry: string | undefined;
}

type Environment = Readonly<Record<string, string>>;

/** Sets what a repository's index holds at these paths, and nothing else. Files stay as they are. */
export async function writeIndex(folder: string, entries: readonly IndexEntry[], env?: Environment): Promise<void> {
  const [gone, held] = [entries.filter(({ entry }) => !entry), entries.filter(({ entry }) => entry)];
  // First those that go: a folder may stand where a file was.
  await feedIndex(
    folder,
    gone.map(({ path }) => path),
    env,
    '--force-remove',
    '-z',
    '--stdin',
  );
  await feedIndex(
    folder,
    held.map(({ path, entry }) => `${entry} 0\t${path}`),
    env,
    '-z',
    '--index-info',
  );
}

/** Takes files into the index as they are in the work tree, also when they are gone from there. */
export async function addToIndex(folder: string, changes: readonly FileStatus[], env?: Environment): Promise<void> {
  const isGone = ({ workTree }: FileStatus) => workTree === 'D';
  await writeIndex(
    folder,
    changes.filter(isGone).map(({ path }) => ({ path, entry: undefined })),
    env,
  );
  const present = changes.filter((change) => !isGone(change)).map(({ path }) => path);
  await feedIndex(folder, present, env, '--add', '--remove', '-z', '--stdin');
}

/** Has `git update-index` read lines, each a path or what its options say. */
export async function feedIndex(
  folder: string,
  lines: readonly string[],
  env: Environment | undefined,
  ...args: readonly string[]
) {
  if (lines.length === 0) return;
  await gitWith(folder, { env, input: lines.map((line) => `${line}\0`).join('') }, 'update-index', ...args);
}
