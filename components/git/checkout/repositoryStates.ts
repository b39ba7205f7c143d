import type { CheckoutResult, RepositoryEntry, RepositoryResult } from '#core/desktop/git.ts';
import type { ProjectChanges } from '../projectRepositories.ts';

/** How far a repository is from the branch that it is to be on. */
export interface RepositoryState extends Omit<RepositoryResult, 'success'> {
  /** A 'clean' one has not been tried yet, a 'skipped' one is left as it is. */
  readonly state: 'failed' | 'clean' | 'on branch' | 'skipped';
}

/** After another attempt. What is settled stays so, whatever has been changed there since. */
export function withResults(
  known: readonly RepositoryState[],
  results: readonly CheckoutResult[],
): readonly RepositoryState[] {
  if (results.length === 0) return known;
  const settled = known.filter(({ state }) => state === 'on branch' || state === 'skipped');
  return results.map(
    ({ repo, success, message, error }) =>
      settled.find((one) => one.repo === repo) ?? { repo, message, error, state: success ? 'on branch' : 'failed' },
  );
}

/** After an attempt that told of no repository. */
export function withoutResults(
  repositories: readonly RepositoryEntry[],
  { repos, unread }: ProjectChanges,
): readonly RepositoryState[] {
  return repositories.map(({ name: repo }) => {
    const found = repos.find(({ name }) => name === repo);
    if (!found) {
      const error = unread.find(({ name }) => name === repo)?.message;
      return { repo, state: 'failed', message: 'Failed to check repository status', error };
    }
    if (!found.hasChanges) return { repo, state: 'clean', message: 'Repository is clean' };
    return {
      repo,
      state: 'failed',
      message: 'Repository has uncommitted changes',
      error: 'Uncommitted changes present',
    };
  });
}
