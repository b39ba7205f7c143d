import type { CheckoutResult, RepositoryEntry, RepositoryResult } from '#core/desktop/git.ts';
import type { ProjectChanges } from '../projectRepositories.ts';

/** How far a repository is from the branch that it is to be on. */
export interface RepositoryState extends Omit<RepositoryResult, 'success'> {
  /** A 'clean' one has not been tried yet, a 'skipped' one is left as it is. */
  readonly state: 'failed' | 'clean' | 'on branch' | 'skipped';
}

/** Repositories of the same name that fare alike stand once: nothing here tells them apart. */
function withoutRepeats(states: readonly RepositoryState[]): readonly RepositoryState[] {
  return states.filter(
    ({ repo, message }, at) => at === states.findIndex((other) => other.repo === repo && other.message === message),
  );
}

/** After another attempt. What is settled stays so, whatever has been changed there since. */
export function withResults(
  known: readonly RepositoryState[],
  results: readonly CheckoutResult[],
): readonly RepositoryState[] {
  if (results.length === 0) return known;
  const settled = known.filter(({ state }) => state === 'on branch' || state === 'skipped');
  const now = results.map(
    ({ repo, success, message, error }): RepositoryState =>
      settled.find((one) => one.repo === repo) ?? { repo, message, error, state: success ? 'on branch' : 'failed' },
  );
  return withoutRepeats(now);
}

/** After an attempt that told of no repository. */
export function withoutResults(
  repositories: readonly RepositoryEntry[],
  { repos, unread }: ProjectChanges,
): readonly RepositoryState[] {
  const states = repositories.map(({ name: repo }): RepositoryState => {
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
  return withoutRepeats(states);
}
