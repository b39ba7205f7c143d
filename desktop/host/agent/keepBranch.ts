import { existsSync } from 'node:fs';
import type { TaskBrief } from '#core/desktop/agent.ts';
import { holdBranch } from '../git/agentBranches.ts';
import { changeInTurn } from '../git/changeInTurn.ts';
import { readHead } from '../git/refs/readHead.ts';
import { ownRepositoriesOf, repositoriesOf } from '../git/repositories.ts';
import type { Settings } from '../settings.ts';

/**
 * Keeps a project's repositories on the branch that an agent is to work on, until the returned function is called. Fails
 * where another branch is checked out, which would get the agent's commits.
 */
export async function keepBranch(
  settings: Settings,
  projectId: string | null | undefined,
  { title, branchName: branch }: Pick<TaskBrief, 'title' | 'branchName'>,
): Promise<() => void> {
  if (!branch || ownRepositoriesOf(settings, projectId).length === 0) return () => undefined;
  const repositories = repositoriesOf(settings, projectId).filter(({ path }) => existsSync(path));
  const release = holdBranch({ taskTitle: title, branch, folders: repositories.map(({ path }) => path) });
  try {
    for (const { name, path } of repositories) {
      const head = await changeInTurn(path, () => readHead(path)); // a checkout may be under way
      const isOnOther = head.branch ? head.branch !== branch : head.commit !== undefined;
      if (!isOnOther) continue;
      const current = head.branch ? `"${head.branch}"` : 'no branch';
      throw new Error(`Claude was not started: ${name} is on ${current}, not on "${branch}".`);
    }
    return release;
  } catch (error) {
    release();
    throw error;
  }
}
