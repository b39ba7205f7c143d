import { inTurn } from '#core/lib/inTurn.ts';
import { realFolder } from './realFolder.ts';

/**
 * Changes a repository once all earlier changes to it have ended. What only reads it does not wait. A change must not
 * await another one of the same repository, which would wait for it.
 */
export function changeInTurn<Result>(folder: string, change: () => Promise<Result>): Promise<Result> {
  return inTurn(realFolder(folder), change);
}
