import type { PullRequestResult } from '#core/desktop/git.ts';
import { toastWarning } from '#ui/toasts/toasts.ts';

/** Says that a branch waits for a connection: nobody has to do anything about it. Returns the other results. */
export function toastOffline(branch: string, results: readonly PullRequestResult[]): readonly PullRequestResult[] {
  const others = results.filter(({ isOffline }) => !isOffline);
  if (others.length < results.length) {
    toastWarning(`The remote doesn't answer. ${branch} is published later.`, { toastId: `offline ${branch}` });
  }
  return others;
}
