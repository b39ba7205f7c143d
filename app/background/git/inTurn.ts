import { realpathSync } from 'node:fs';

/** The last change of each repository, by its folder. */
const last = new Map<string, Promise<unknown>>();

/**
 * Changes a repository once all earlier changes to it have ended. What only reads it does not wait. A change must not
 * await another one of the same repository, which would wait for it.
 */
export function inTurn<Result>(folder: string, change: () => Promise<Result>): Promise<Result> {
  const key = realFolder(folder);
  const result = (last.get(key) ?? Promise.resolve()).then(change);
  const settled = result.catch(() => undefined).then(() => void (last.get(key) === settled && last.delete(key)));
  last.set(key, settled);
  return result;
}

function realFolder(folder: string): string {
  try {
    return realpathSync.native(folder); // also one spelling, where upper and lower case are the same
  } catch {
    return folder; // not there: the change will say so
  }
}
