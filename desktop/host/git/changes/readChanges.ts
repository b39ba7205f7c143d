import { readStatus, readStatusByPath, type FileStatus, type Status } from './readStatus.ts';

export interface Changes extends Status {
  /** What stands behind a file that people see listed: two changes when it is a renamed one, none when it is unchanged. */
  behind(path: string): readonly FileStatus[];
}

/** Reads what a repository's commit, stash or discard has to do with: a change for each path. */
export async function readChanges(folder: string): Promise<Changes> {
  const [seen, exact] = await Promise.all([readStatus(folder), readStatusByPath(folder)]);
  // Git has names as bytes, and we as text: what is not text would come to mean another file.
  const unreadable = exact.files.find(({ path }) => path.includes('\uFFFD'));
  if (unreadable) throw new Error(`The name of a file is not in UTF-8: ${unreadable.path}`);
  const listed = new Map(seen.files.map((file) => [file.path, file]));
  const changes = new Map(exact.files.map((change) => [change.path, change]));
  return {
    ...exact,
    behind(path) {
      const file = listed.get(path);
      if (!file) return [];
      // A new file under the former name is listed by itself.
      const former = file.formerPath !== undefined && !listed.has(file.formerPath) ? [file.formerPath] : [];
      return [path, ...former].flatMap((path) => changes.get(path) ?? []);
    },
  };
}
