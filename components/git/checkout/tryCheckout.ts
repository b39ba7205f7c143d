/*
 * Makes one attempt to switch a project's repositories and turns each outcome into an Attempt, so
 * callers need no error handling of their own. A refusal or an exception gives a failure without
 * results, while a partly failed checkout gives both.
 */
import { desktopBridge } from '#core/desktop/desktopBridge.ts';
import type { CheckoutResult } from '#core/desktop/git.ts';
import { taskBranches } from '../taskBranch/taskBranch.ts';
import { toastNotes } from '../toastNotes.ts';

export interface Attempt {
  /** None when it failed as a whole. */
  readonly results: readonly CheckoutResult[];
  /** What the person is told of a failure. */
  readonly failure?: { readonly title: string; readonly description: string };
}

/** Has a project's repositories switch to a branch. Nothing: the desktop program cannot do it. */
export async function tryCheckout(branch: string, projectId: string | null): Promise<Attempt | undefined> {
  try {
    // Undefined without a bridge or without this method, which callers must tell apart from a
    // failure.
    const answer = await desktopBridge()?.gitCheckoutBranch?.(branch, projectId, taskBranches());
    if (!answer) return undefined;
    if (!answer.success) {
      return failed('Git Operation Failed', `The git checkout operation failed: ${answer.error}`);
    }
    const { results } = answer;
    // Comes before failures are counted, so notes of repositories that did switch are shown even
    // when others failed.
    toastNotes(results);
    const failures = results.filter(({ success }) => !success).length;
    if (failures === 0) return { results };
    // The results include the successes: with two repositories and one failure, the text says 1
    // and the list holds both.
    return failed(
      'Git Checkout Failed',
      `Failed to checkout branch '${branch}' in ${failures} repositories. Choose an action to resolve the issues.`,
      results,
    );
  } catch (error) {
    console.error('[Git] Checkout error:', error);
    const text = error instanceof Error ? error.message : String(error);
    return failed('Git Checkout Error', `An error occurred during git checkout: ${text}`);
  }
}

function failed(title: string, description: string, results: readonly CheckoutResult[] = []): Attempt {
  return { results, failure: { title, description } };
}
