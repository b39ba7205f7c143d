import { desktopBridge } from '#core/desktop/desktopBridge.ts';
import type { RepositoryChanges, RepositoryEntry, UnreadRepository } from '#core/desktop/git.ts';
import { readFromDesktop } from './readFromDesktop.ts';

const NO_ANSWER = '[Git] No answer:';

/** The repositories that this machine has of a project; none in an ordinary browser. */
export async function projectRepositories(projectId: string): Promise<readonly RepositoryEntry[]> {
  const answer = await desktopBridge()?.gitGetProjectConfig?.(projectId);
  return (answer?.success && answer.config?.repos) || [];
}

export interface ProjectChanges {
  readonly repos: readonly RepositoryChanges[];
  /** They may have changed, too. */
  readonly unread: readonly UnreadRepository[];
}

/**
 * What git says of each repository of a project, also of files that a forced checkout of the `branch` would spare. Fails
 * when git cannot tell of any.
 */
export async function projectChanges(projectId: string | null, branch?: string): Promise<ProjectChanges> {
  const answer = await desktopBridge()?.gitCheckUncommittedChanges?.(projectId, branch);
  if (!answer?.success) throw new Error(answer?.error ?? 'The desktop program cannot tell what has changed');
  return answer;
}

export interface UncommittedChanges extends ProjectChanges {
  /** As `currentBranches`: a commit goes there. */
  readonly branches: Readonly<Record<string, string>>;
}

/** As `projectChanges`, with only those repositories that have uncommitted changes. */
export async function uncommittedChanges(projectId: string | null, branch?: string): Promise<UncommittedChanges> {
  const [{ repos, unread }, branches = {}] = await Promise.all([
    projectChanges(projectId, branch),
    currentBranches(projectId),
  ]);
  return { repos: repos.filter(({ hasChanges }) => hasChanges), unread, branches };
}

// Timers start whatever git does, so what cannot be told counts as no here.

export async function projectHasGitRepos(projectId: string | null): Promise<boolean> {
  if (!projectId) return false;
  const answer = await readFromDesktop(() => desktopBridge()?.gitGetProjectConfig?.(projectId), NO_ANSWER);
  return Boolean(answer?.config?.repos.length);
}

/** The branch that each repository of a project has checked out, by the repository's name; nothing when git cannot tell. */
export async function currentBranches(projectId: string | null): Promise<Readonly<Record<string, string>> | undefined> {
  return (await readFromDesktop(() => desktopBridge()?.gitGetCurrentBranches?.(projectId), NO_ANSWER))?.branches;
}

/** The title of the task that an agent works on in one of a project's repositories, which keep its branch until it ends. */
export async function agentTaskIn(projectId: string | null): Promise<string | undefined> {
  return (await readFromDesktop(() => desktopBridge()?.gitGetCurrentBranches?.(projectId), NO_ANSWER))?.agentTask;
}

/** Whether all repositories of a project are on the branch. */
export async function isOnBranch(branch: string, projectId: string | null): Promise<boolean> {
  const branches = await currentBranches(projectId);
  return branches !== undefined && Object.values(branches).every((current) => current === branch);
}
