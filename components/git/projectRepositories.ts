import { desktopBridge } from '#core/desktop/desktopBridge.ts';
import type { RepositoryChanges, RepositoryEntry } from '#core/desktop/git.ts';

/** The repositories that this machine has of a project; none in an ordinary browser. */
export async function projectRepositories(projectId: string): Promise<readonly RepositoryEntry[]> {
  const answer = await desktopBridge()?.gitGetProjectConfig?.(projectId);
  return (answer?.success && answer.config?.repos) || [];
}

/** Those of a project's repositories that have uncommitted changes. Fails when git cannot tell. */
export async function changedRepositories(projectId: string): Promise<readonly RepositoryChanges[]> {
  const answer = await desktopBridge()?.gitCheckUncommittedChanges?.(projectId);
  if (!answer?.success) throw new Error(answer?.error ?? 'The desktop program cannot tell what has changed');
  return answer.repos.filter(({ hasChanges }) => hasChanges);
}
