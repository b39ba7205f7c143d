import { realpathSync } from 'node:fs';
import { inTurn } from '#core/lib/inTurn.ts';

/**
 * Changes a repository once all earlier changes to it have ended. What only reads it does not wait. A change must not
 * await another one of the same repository, which would wait for it.
 */
export function changeInTurn<Result>(folder: string, change: () => Promise<Result>): Promise<Result> {
  return inTurn(realFolder(folder), change);
}

function realFolder(folder: string): string {
  try {
    return realpathSync.native(folder); // also one spelling, where upper and lower case are the same
  } catch {
    return folder; // not there: the change will say so
  }
}
