/*
 * Answers the two requests that put repositories on a branch, one that refuses to lose uncommitted
 * changes and one that discards them. Each request becomes a `Way`, which `inAll` applies to all
 * repositories of the project at the same time. `inOne` checks the names, runs the way and turns
 * its outcome or error into a result, so a failing checkout does not hinder the others.
 */
import { existsSync } from 'node:fs';
import type { CheckoutResult, FileOfRepository } from '#core/desktop/git.ts';
import type { Answers } from '../../channels.ts';
import type { Settings } from '../../settings.ts';
import { checkBranchName, checkRemoteName } from '../refs/refNames.ts';
import { getDefaultRemote, refuseSharedName, repositoriesOf, type RepoTarget } from '../repositories.ts';
import { checkoutKeeping, UncommittedChanges } from './checkoutKeeping.ts';
import type { CheckoutTarget } from './fetchForCheckout.ts';
import { forceCheckout } from './forceCheckout.ts';

/** Puts the repositories of a project on a task's branch. */
export function checkoutAnswers(settings: Settings) {
  /** In all at once, since a remote may take a minute to fail. */
  async function inAll(branch: string, projectId: string | null | undefined, way: Way) {
    const repositories = repositoriesOf(settings, projectId);
    console.log(`[GIT-CHECKOUT] ${new Date().toISOString()} "${branch}", project ${projectId}:`, repositories);
    const remote = getDefaultRemote(settings);
    // The results keep the order of `repositories`, whichever ends first. `inOne` catches what a
    // checkout throws, since a single rejection would lose all the other results.
    const results = await Promise.all(repositories.map((repository) => inOne(repository, remote, branch, way)));
    console.log(`[GIT-CHECKOUT] "${branch}" ended:`, results);
    return { success: true, results } as const;
  }

  return {
    'git-checkout-branch': (branch, projectId, taskBranches?: readonly string[]) =>
      inAll(branch, projectId, keeping(taskBranches)),
    'git-force-checkout': (branch, projectId, lost?: readonly FileOfRepository[]) =>
      inAll(branch, projectId, discarding(lost)),
  } satisfies Partial<Answers>;
}

/**
 * What differs between the two requests; everything around it is shared by `inOne`.
 */
interface Way {
  /** Resolves to what the person should know. */
  readonly checkout: (target: CheckoutTarget, repo: string) => Promise<readonly string[]>;
  /** Tells the person of its success. */
  readonly message: string;
}

/**
 * The names travel on inside the target. Without them `assignCommits` names no keeper for commits
 * found on the base.
 */
const keeping = (taskBranches?: readonly string[]): Way => ({
  checkout: (target) => checkoutKeeping({ ...target, taskBranches }),
  message: 'Successfully checked out branch',
});
/**
 * `lost` lists files of several repositories, and each gets just its own paths. With `[{ repo:
 * 'site', path: 'a' }]` the repository `site` gets `['a']` and `shop` an empty list, while a
 * missing list stays `undefined`.
 */
const discarding = (lost?: readonly FileOfRepository[]): Way => ({
  checkout: (target, repo) =>
    forceCheckout(
      target,
      lost?.filter((file) => file.repo === repo).map(({ path }) => path),
    ),
  message: 'Successfully force checked out branch (uncommitted changes discarded)',
});

async function inOne(repository: RepoTarget, defaultRemote: string, branch: string, way: Way): Promise<CheckoutResult> {
  const { name: repo, path: folder, remote: ownRemote, baseBranch } = repository;
  // Answered before any git command, which could not run in a folder that does not exist.
  if (!existsSync(folder)) {
    const message = `Repository directory does not exist: ${folder}`;
    return { repo, success: false, message, error: `Directory not found: ${folder}` };
  }
  try {
    refuseSharedName(repository);
    const remote = ownRemote ?? defaultRemote;
    // Both names end up as arguments of git, where one like `--detach` could be taken for an
    // option, so they are checked before the way begins.
    checkBranchName(branch);
    checkRemoteName(remote);
    const notes = await way.checkout({ folder, branch, remote, baseBranch }, repo);
    // `notes` is left out when there are none, so its presence means that there is something to
    // tell.
    return { repo, success: true, message: way.message, branch, ...(notes.length > 0 && { notes }) };
  } catch (failure) {
    // Anything can be thrown, so a value that is no `Error` is turned into text.
    const error = failure instanceof Error ? failure.message : String(failure);
    const message =
      failure instanceof UncommittedChanges
        ? 'Repository has uncommitted changes. Please commit or stash them first.'
        : `Git error: ${error}`;
    return { repo, success: false, message, error };
  }
}
