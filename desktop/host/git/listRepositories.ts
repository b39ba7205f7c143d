import { existsSync } from 'node:fs';
import type { Answers } from '../channels.ts';
import type { Settings } from '../settings.ts';
import { readGit } from './git.ts';
import { readStatus } from './readStatus.ts';
import { repositoriesOf, type RepoTarget } from './repositories.ts';

/** What the page asks about a project's repositories: their branches, their remotes and what is changed in them. */
export function repositoryListAnswers(settings: Settings) {
  return {
    'git-get-current-branches': async (projectId) => {
      const branches = repositoriesOf(settings, projectId).map(async ({ name, path }) => {
        const status = await readStatus(path).catch(() => undefined);
        return [name, status ? (status.branch ?? 'unknown') : 'error'] as const;
      });
      return { success: true, branches: Object.fromEntries(await Promise.all(branches)) };
    },

    'git-get-available-branches-remotes': async (projectId) => {
      const found = await readEach(repositoriesOf(settings, projectId), 'get branches/remotes', async ({ path }) => ({
        branches: await readLines(path, 'for-each-ref', '--format=%(refname:lstrip=2)', 'refs/heads'),
        remotes: await readLines(path, 'remote'),
      }));
      return {
        success: true,
        branches: sortOnce(found.flatMap(({ branches }) => branches)),
        remotes: sortOnce(found.flatMap(({ remotes }) => remotes)),
      };
    },

    'git-check-uncommitted-changes': async (projectId) => ({
      success: true,
      repos: await readEach(repositoriesOf(settings, projectId), 'check status', async ({ name, path }) => {
        const { files } = await readStatus(path);
        return {
          name,
          path,
          hasChanges: files.length > 0,
          fileCount: files.length,
          files: files.map((file) => ({ path: file.path, status: file.workTree.trim() || file.index })),
        };
      }),
    }),
  } satisfies Partial<Answers>;
}

/** Reads all at once. A repository that is not there is passed over, and so is one that fails. */
async function readEach<Found>(
  repositories: readonly RepoTarget[],
  what: string,
  read: (repository: RepoTarget) => Promise<Found>,
): Promise<readonly Found[]> {
  const present = repositories.filter(({ path }) => existsSync(path));
  const found = present.map((repository) =>
    read(repository).catch((error) => console.error(`Failed to ${what} for ${repository.name}:`, error)),
  );
  return (await Promise.all(found)).filter((one) => one !== undefined);
}

async function readLines(folder: string, ...args: readonly string[]): Promise<readonly string[]> {
  return (await readGit(folder, ...args)).split('\n').filter(Boolean);
}

/** By character code, without repeats. */
function sortOnce(names: readonly string[]): readonly string[] {
  return [...new Set(names)].sort();
}
