import type { PullRequestResult } from '#core/desktop/git.ts';
import { isWithoutConnection, plainReason } from './plainReason.ts';

/** How publishing fared in one repository. */
export type Outcome = Omit<PullRequestResult, 'repo'>;

/** What is answered when something throws. */
export function failure(what: string) {
  return (thrown: unknown): Outcome => {
    const error = thrown instanceof Error ? thrown.message : String(thrown);
    const outcome = { success: false, message: `${what}: ${error}`, error, reason: plainReason(error) };
    return isWithoutConnection(error) ? { ...outcome, isOffline: true } : outcome;
  };
}
