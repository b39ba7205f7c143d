import { desktopBridge } from '#core/desktop/desktopBridge.ts';
import type { CommitResult } from '#core/desktop/git.ts';
import { registerPersonalState } from '#core/session/personalState.ts';
import { toastError, toastSuccess } from '#ui/toasts/toasts.ts';
import { type Commit, commitFiles } from './commitFiles.ts';
import { describeCommit } from './describeCommit.ts';

/** What each project's last commit left out: while there is nothing else to commit, nobody hears of it again. */
const told = new Map<string, string>();
registerPersonalState(() => told.clear());

/** Commits what a task's project has changed without a question, and says afterwards what went where. */
export async function commitUnasked(work: string | null, projectId: string): Promise<Commit> {
  const { commit, results, failure } = await commitFiles(work ?? '', projectId);
  if (failure) {
    console.error('[TimerCommit] Auto-commit failed:', failure);
    toastError(`Couldn't commit your changes. ${failure}`);
  }
  const text = describeCommit(results);
  if (!text || isToldAgain(results, projectId)) return commit;
  toastSuccess(text);
  // Who has used a timer in the tray does not see the window.
  if (!document.hasFocus()) desktopBridge()?.showNotification?.('Auto-commit', text, {});
  return commit;
}

function isToldAgain(results: readonly CommitResult[], projectId: string): boolean {
  const leftOut = describeCommit(results.map((result) => ({ ...result, commit: undefined }))) ?? '';
  const isKnown = told.get(projectId) === leftOut;
  told.set(projectId, leftOut);
  return isKnown && !results.some(({ commit }) => commit);
}
