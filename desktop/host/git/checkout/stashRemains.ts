import { isNewSecret, readStatusByPath, type FileStatus } from '../changes/readStatus.ts';
import { stashChanges } from '../changes/stashChanges.ts';

/**
 * Stashes what a checkout had changed when it broke off, as git does where a filter fails: it would pass for a person's
 * work, and be committed to the wrong branch. Resolves to the error that the person is to see.
 */
export async function stashRemains(
  folder: string,
  branch: string,
  before: readonly FileStatus[],
  error: Error,
): Promise<Error> {
  const status = await readStatusByPath(folder);
  const changes = withoutStaying(status.files);
  if (JSON.stringify(changes) === JSON.stringify(withoutStaying(before))) return error;
  const name = `Unfinished checkout of ${branch} ${new Date().toISOString()}`;
  const failure = await stashChanges(folder, status, changes, name).catch((thrown: Error) => thrown.message);
  return new Error(`${error.message}\n${failure ?? `What was changed by then is in the stash "${name}".`}`, {
    cause: error,
  });
}

/** Submodules went ahead, and return by themselves. New files with secrets were there before. */
function withoutStaying(files: readonly FileStatus[]): readonly FileStatus[] {
  return files.filter((file) => !file.isRepository && !isNewSecret(file));
}
