import { desktopBridge } from '#core/desktop/desktopBridge.ts';
import type { CommitResult, FileOfRepository } from '#core/desktop/git.ts';
import { failureText } from '../failureText.ts';

/** A commit that was really made. */
export interface Commit {
  readonly message: string;
  readonly repositories: readonly { readonly name: string; readonly branch: string }[];
}

interface Outcome {
  readonly commit: Commit;
  readonly results: readonly CommitResult[];
  /** Says which repositories failed, and why. */
  readonly failure?: string;
}

/**
 * Commits what has changed in a project's repositories, but for the files that are left out, and for new files that hold
 * secrets unless they are among the chosen `secrets`.
 */
export async function commitFiles(
  message: string,
  projectId: string,
  leftOut?: readonly FileOfRepository[],
  secrets?: readonly FileOfRepository[],
): Promise<Outcome> {
  const failed = (failure: string): Outcome => ({ commit: { message, repositories: [] }, results: [], failure });
  try {
    const answer = await desktopBridge()?.gitCommitChanges?.(message, projectId, leftOut, secrets);
    if (!answer) return failed('This version of the desktop program cannot commit.');
    if (!answer.success) return failed(answer.error);
    const { results } = answer;
    const repositories = results.flatMap(({ repo: name, commit }) => (commit ? [{ name, branch: commit.branch }] : []));
    return { commit: { message, repositories }, results, failure: failureText(results, ({ repo }) => repo) };
  } catch (error) {
    return failed((error as Error).message);
  }
}
