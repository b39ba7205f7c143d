import { loadOnDemand } from '#core/lib/loadOnDemand.ts';
import { registerPersonalState } from '#core/session/personalState.ts';
import { toastError, toastSuccess } from '#ui/toasts/toasts.ts';
import { projectChanges, projectRepositories } from '../projectRepositories.ts';
import { withoutResults, withResults } from './repositoryStates.ts';
import { tryCheckout } from './tryCheckout.ts';

/** Ends the checkout that was begun last. */
let latest = new AbortController();
registerPersonalState(() => {
  latest.abort();
  latest = new AbortController(); // the former one's error holds all functions that led to the sign-out, and what they knew
});

/**
 * Puts a project's repositories on a branch, and lets the person resolve what stands in the way. Another checkout ends
 * this: its dialog would lead back to a branch that nobody wants any more. False: the person leaves it at that.
 */
export async function checkoutBranch(
  branch: string,
  projectId: string | null,
  { isTimerRunning = false }: { readonly isTimerRunning?: boolean } = {},
): Promise<boolean> {
  latest.abort();
  const { signal } = (latest = new AbortController());
  const attempt = await tryCheckout(branch, projectId);
  if (!attempt) return true;
  const { results, failure } = attempt;
  const toastCheckedOut = (count: number) => toastSuccess(`Checked out branch '${branch}' in all ${count} repos`);
  if (!failure) {
    toastCheckedOut(results.length);
    return true;
  }

  const configured = projectId ? await projectRepositories(projectId).catch(() => undefined) : [];
  // Those that all projects share were chosen by nobody, and most people don't have them.
  if (configured?.length === 0) return true;
  const repositories = configured ?? [];
  const states =
    results.length > 0
      ? withResults([], results)
      : withoutResults(repositories, await projectChanges(projectId).catch(() => ({ repos: [], unread: [] })));
  const dialog = await loadOnDemand(() => import('./GitErrorModalV2.tsx')).catch(() => undefined);
  if (signal.aborted) return true;
  if (!dialog) {
    toastError(failure.description);
    return false;
  }
  const ending = await dialog.resolveGitError(
    { branch, projectId, repositories, failure, states, isTimerRunning },
    signal,
  );
  if (ending === 'checked out') toastCheckedOut(states.length);
  if (ending === 'git skipped') toastSuccess('Starting timer (git operations skipped)');
  return ending !== undefined || signal.aborted;
}
