import { gitWith } from '../git.ts';
import type { FileStatus } from './readStatus.ts';

type Environment = Readonly<Record<string, string>>;

/** Sets what a repository's index holds at the paths of these changes, and nothing else. Files stay as they are. */
export async function writeIndex(
  folder: string,
  changes: readonly FileStatus[],
  as: 'committed' | 'staged',
  env?: Environment,
): Promise<void> {
  // First those that go: a folder may stand where a file was.
  const gone = changes.filter((change) => !change[as]).map(({ path }) => path);
  const held = changes.filter((change) => change[as]).map((change) => `${change[as]} 0\t${change.path}`);
  await feedIndex(folder, ['--force-remove', '--stdin'], gone, env);
  await feedIndex(folder, ['--index-info'], held, env);
}

/** Takes files into the index as they are in the work tree, also when they are gone from there. */
export async function addToIndex(folder: string, changes: readonly FileStatus[], env?: Environment): Promise<void> {
  const gone = changes.filter(({ workTree }) => workTree === 'D').map(({ path }) => path);
  const present = changes.filter(({ workTree }) => workTree !== 'D').map(({ path }) => path);
  await feedIndex(folder, ['--force-remove', '--stdin'], gone, env);
  await feedIndex(folder, ['--add', '--remove', '--stdin'], present, env);
}

/** Has `git update-index` read lines, each a path or what its options say. */
export async function feedIndex(
  folder: string,
  options: readonly string[],
  lines: readonly string[],
  env?: Environment,
): Promise<void> {
  if (lines.length === 0) return;
  await gitWith(folder, { env, input: lines.map((line) => `${line}\0`).join('') }, 'update-index', '-z', ...options);
}
