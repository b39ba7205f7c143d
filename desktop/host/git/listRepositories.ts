import { existsSync } from 'node:fs';
import type { UnreadRepository } from '#core/desktop/git.ts';
import type { Answers } from '../channels.ts';
import type { Settings } from '../settings.ts';
import { agentTaskIn } from './agentBranches.ts';
import { readStatus } from './changes/readStatus.ts';
import { findSparedFiles } from './checkout/findSparedFiles.ts';
import { readGit } from './git.ts';
import { getDefaultRemote, ownRepositoriesOf, repositoriesOf, type RepoTarget } from './repositories.ts';

/** What the page asks about a project's repositories: their branches, their remotes and what is changed in them. */
export function repositoryListAnswers(settings: Settings) {
  return {
    'git-get-current-branches': async (projectId) => {
      const repositories = repositoriesOf(settings, projectId);
      const branches = repositories.map(async ({ name, path }) => {
        // Not by the status, which reads all files: timers wait for this.
        const branch = await readGit(path, 'branch', '--show-current').catch(() => undefined);
        return [name, branch === undefined ? 'error' : branch.trim() || 'unknown'] as const;
      });
      const agentTask = repositories.map(({ path }) => agentTaskIn(path)).find((title) => title !== undefined);
      return { success: true, branches: byName(await Promise.all(branches)), agentTask };
    },

    'git-get-available-branches-remotes': async (projectId) => {
      const present = repositoriesOf(settings, projectId).filter(isPresent);
      const { found } = await readEach(present, 'get branches/remotes', async ({ path }) => ({
        branches: await readLines(path, 'for-each-ref', '--format=%(refname:lstrip=2)', 'refs/heads'),
        remotes: await readLines(path, 'remote'),
      }));
      return {
        success: true,
        branches: sortOnce(found.flatMap(({ branches }) => branches)),
        remotes: sortOnce(found.flatMap(({ remotes }) => remotes)),
      };
    },

    'git-check-uncommitted-changes': async (projectId, branch?: string) => {
      const repositories = repositoriesOf(settings, projectId);
      // Most people lack some of those that all projects share.
      const expected =
        ownRepositoriesOf(settings, projectId).length > 0 ? repositories : repositories.filter(isPresent);
      const { found, unread } = await readEach(expected, 'check status', async (repository) => {
        const { name, path, baseBranch, remote = getDefaultRemote(settings) } = repository;
        const { files } = await readStatus(path);
        const spared = branch ? await findSparedFiles({ folder: path, branch, remote, baseBranch }, files) : [];
        return {
          name,
          path,
          hasChanges: files.length > 0,
          fileCount: files.length,
          files: files.map((file) => ({
            path: file.path,
            status: file.workTree.trim() || file.index,
            ...(spared.includes(file.path) && { isSpared: true }),
          })),
        };
      });
      return { success: true, repos: found, unread };
    },
  } satisfies Partial<Answers>;
}

/** "main, develop" where two repositories have the same name: neither is where one of these branches is expected. */
function byName(branches: readonly (readonly [name: string, branch: string])[]): Readonly<Record<string, string>> {
  const allOf = (name: string) => new Set(branches.filter(([other]) => other === name).map(([, branch]) => branch));
  return Object.fromEntries(branches.map(([name]) => [name, [...allOf(name)].join(', ')]));
}

function isPresent({ path }: RepoTarget): boolean {
  return existsSync(path);
}

/** Reads all at once, and tells which could not be read. */
async function readEach<Found>(
  repositories: readonly RepoTarget[],
  what: string,
  read: (repository: RepoTarget) => Promise<Found>,
): Promise<{ readonly found: readonly Found[]; readonly unread: readonly UnreadRepository[] }> {
  const readings = repositories.map(async (repository) => {
    const { name, path } = repository;
    try {
      if (!isPresent(repository)) throw new Error(`Directory not found: ${path}`);
      return { found: [await read(repository)], unread: [] };
    } catch (error) {
      console.error(`Failed to ${what} for ${name}:`, error);
      return { found: [], unread: [{ name, message: (error as Error).message }] };
    }
  });
  const all = await Promise.all(readings);
  return { found: all.flatMap(({ found }) => found), unread: all.flatMap(({ unread }) => unread) };
}

async function readLines(folder: string, ...args: readonly string[]): Promise<readonly string[]> {
  return (await readGit(folder, ...args)).split('\n').filter(Boolean);
}

/** By character code, without repeats. */
function sortOnce(names: readonly string[]): readonly string[] {
  return [...new Set(names)].sort();
}
