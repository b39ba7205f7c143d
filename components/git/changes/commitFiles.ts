import { desktopBridge } from '#core/desktop/desktopBridge.ts';
import type { FileOfRepository } from '#core/desktop/git.ts';
import { failureText } from '../failureText.ts';

/** A commit that was really made, by the names of the repositories that have it. */
export interface Commit {
  readonly message: string;
  readonly repositories: readonly string[];
}

/** Commits what has changed in a project's repositories, but for the files that are left out. */
export async function commitFiles(
  message: string,
  projectId: string,
  leftOut?: readonly FileOfRepository[],
): Promise<{ readonly commit: Commit; /** Says which repositories failed, and why. */ readonly failure?: string }> {
  const failed = (failure: string) => ({ commit: { message, repositories: [] }, failure });
  try {
    const answer = await desktopBridge()?.gitCommitChanges?.(message, projectId, leftOut);
    if (!answer) return failed('This version of the desktop program cannot commit.');
    if (!answer.success) return failed(answer.error);
    const committed = answer.results.filter((result) => result.success && result.message.startsWith('Committed'));
    return {
      commit: { message, repositories: committed.map(({ repo }) => repo) },
      failure: failureText(answer.results, ({ repo }) => repo),
    };
  } catch (error) {
    return failed((error as Error).message);
  }
}
