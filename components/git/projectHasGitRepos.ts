import { desktopBridge } from '#core/desktop/desktopBridge.ts';
import type { RepositoryChanges } from '#core/desktop/git.ts';
import { projectRepositories } from './projectRepositories.ts';

// Timers start whatever git does, so what cannot be told counts as none here.

export async function projectHasGitRepos(projectId: string | null): Promise<boolean> {
  const repositories = projectId ? await projectRepositories(projectId).catch(noAnswer) : undefined;
  return repositories !== undefined && repositories.length > 0;
}

/** Whether all repositories of a project are on the branch. */
export async function isOnBranch(branch: string, projectId: string | null): Promise<boolean> {
  const answer = await desktopBridge()?.gitGetCurrentBranches?.(projectId).catch(noAnswer);
  return answer?.success === true && Object.values(answer.branches).every((current) => current === branch);
}

/** What is changed in a project's repositories. One that cannot be read is missing. */
export async function projectChanges(projectId: string | null): Promise<readonly RepositoryChanges[]> {
  const answer = await desktopBridge()?.gitCheckUncommittedChanges?.(projectId).catch(noAnswer);
  return answer?.success ? answer.repos : [];
}

function noAnswer(error: unknown): undefined {
  console.warn('[Git] No answer:', error);
}
