import { desktopBridge } from '#core/desktop/desktopBridge.ts';
import type { Commit } from './commitFiles.ts';

/** The timer's stop is sent before its pull request, which may take long. */
const DELAY_MS = 500;

/** Notes new commits on the pull requests of their branch. */
export async function noteInPullRequests(branch: string, projectId: string, commits: readonly Commit[]): Promise<void> {
  for (const { message, repositories } of commits) {
    await desktopBridge()?.gitUpdatePR?.(branch, message, projectId, repositories);
  }
}

export function publishLater(publish: () => Promise<void>): void {
  setTimeout(() => {
    publish().catch((error: unknown) => console.error('[TimerCommit] Failed to create/update PR:', error));
  }, DELAY_MS);
}
