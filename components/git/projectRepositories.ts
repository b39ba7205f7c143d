import { desktopBridge } from '#core/desktop/desktopBridge.ts';
import type { RepositoryChanges, RepositoryEntry } from '#core/desktop/git.ts';
import type { Answer } from '#core/desktop/messages.ts';

type ProjectId = string | null;

/** The repositories that a project has on this machine; none in an ordinary browser. */
export async function projectRepositories(projectId: ProjectId): Promise<readonly RepositoryEntry[]> {
  if (!projectId) return [];
  const answer = await take(desktopBridge()?.gitGetProjectConfig?.(projectId));
  return answer?.config?.repos ?? [];
}

export async function projectHasGitRepos(projectId: ProjectId): Promise<boolean> {
  return (await projectRepositories(projectId)).length > 0;
}

/** Whether all repositories of a project are on the branch. */
export async function isOnBranch(branch: string, projectId: ProjectId): Promise<boolean> {
  const answer = await take(desktopBridge()?.gitGetCurrentBranches?.(projectId));
  return answer !== undefined && Object.values(answer.branches).every((current) => current === branch);
}

/** What is changed in a project's repositories. One that cannot be read is missing. */
export async function projectChanges(projectId: ProjectId): Promise<readonly RepositoryChanges[]> {
  return (await take(desktopBridge()?.gitCheckUncommittedChanges?.(projectId)))?.repos ?? [];
}

/** Nothing when the desktop program doesn't know the question or could not answer it: no timer waits for git. */
async function take<Fields>(asked: Promise<Answer<Fields>> | undefined) {
  try {
    const answer = await asked;
    return answer?.success ? answer : undefined;
  } catch (error) {
    console.warn('[Git] No answer:', error);
    return undefined;
  }
}
