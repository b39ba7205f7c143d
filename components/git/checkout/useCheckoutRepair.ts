/*
 * Holds the state behind the repair of a failed checkout: the latest failure, how each repository
 * stands, and what is running. Retry, stash and force all end in another attempt at the whole
 * checkout, whose results are merged into the known states. Skip only marks a repository, and
 * later attempts respect that mark.
 */
import { useState } from 'react';
import type { ChangedFile } from '#core/desktop/git.ts';
import { isNewSecret, secretsFirst } from '../changes/changedFiles.ts';
import { confirmDiscard } from '../confirmDiscard.ts';
import { discardOrStash } from '../discardOrStash.ts';
import { failureText } from '../failureText.ts';
import { projectChanges } from '../projectRepositories.ts';
import { type RepositoryState, withResults } from './repositoryStates.ts';
import { type Attempt, tryCheckout } from './tryCheckout.ts';

export interface FailedCheckout {
  readonly branch: string;
  readonly projectId: string | null;
  readonly failure: NonNullable<Attempt['failure']>;
  readonly states: readonly RepositoryState[];
}

/** Takes a failed checkout further, one repository at a time. */
export function useCheckoutRepair(checkout: FailedCheckout) {
  const { branch, projectId } = checkout;
  // The checkout only seeds these states: a different one passed to a mounted component changes
  // neither.
  const [failure, setFailure] = useState(checkout.failure);
  const [states, setStates] = useState(checkout.states);
  // Undefined means idle. An object without a repo means that something runs for all of them.
  const [running, setRunning] = useState<{ readonly repo?: string }>();

  const change = (repo: string, changes: Partial<RepositoryState>) =>
    setStates((known) => known.map((one) => (one.repo === repo ? { ...one, ...changes } : one)));

  /** The desktop program tries all of them or none. Resolves to how they stand then. */
  const tryAgain = async (): Promise<readonly RepositoryState[]> => {
    // When there are no results, as after an exception, withResults returns the known states
    // unchanged. The new list is returned as well as stored, because `states` in the caller's
    // closure stays the old one until the next render.
    const attempt = await tryCheckout(branch, projectId);
    const next = withResults(states, attempt?.results ?? []);
    setStates(next);
    if (attempt?.failure) setFailure(attempt.failure);
    return next;
  };

  // The await matters: without it the finally block would clear the mark as soon as the work
  // began.
  const whileRunning = async <Result>(repo: string | undefined, run: () => Promise<Result>): Promise<Result> => {
    setRunning({ repo });
    try {
      return await run();
    } finally {
      setRunning(undefined);
    }
  };

  const changedFiles = async (repo: string): Promise<readonly ChangedFile[]> => {
    // Passing the branch lets the answer mark files that a forced checkout would spare, which
    // `force` relies on.
    const changes = await projectChanges(projectId, branch).catch(() => undefined);
    return secretsFirst(changes?.repos.find(({ name }) => name === repo)?.files ?? []);
  };

  /** Has changed files put away, and tries again when they are. */
  const clear = async (call: 'gitDiscardFiles' | 'gitStashFiles', repo: string, files: readonly ChangedFile[]) => {
    const paths = files.map(({ path }) => path);
    const { success, message, results = [] } = await discardOrStash(call, repo, paths, projectId);
    if (success) return tryAgain();
    // The repository keeps its state and gets the reason as its message, followed by a line for
    // each file that failed.
    change(repo, { message: [message, failureText(results, ({ file }) => file)].filter(Boolean).join('\n') });
  };

  return {
    failure,
    states,
    running,
    // The repo only tells where to show progress, since the attempt covers all repositories.
    retry: (repo?: string) => whileRunning(repo, tryAgain),
    stash: (repo: string) =>
      whileRunning(repo, async () => {
        const files = await changedFiles(repo);
        // New secrets stay out of the stash while anything else is in the way: of one edited file
        // and one new secret, only the edited file goes.
        const inWay = files.filter((file) => !isNewSecret(file));
        // Secrets alone are in the way when git is to forget them.
        return clear('gitStashFiles', repo, inWay.length > 0 ? inWay : files);
      }),
    async force(repo: string) {
      // This run ends before the question is put, so nothing counts as running while the person
      // decides. Discarding then starts a run of its own.
      const changed = await whileRunning(repo, () => changedFiles(repo));
      // Spared files survive the checkout, so they are neither named in the question nor
      // discarded.
      const files = changed.filter(({ isSpared }) => !isSpared);
      const discard = () => whileRunning(repo, () => clear('gitDiscardFiles', repo, files));
      if (files.length === 0) return discard(); // settled elsewhere meanwhile
      confirmDiscard(
        repo,
        files.map(({ path }) => path),
        () => void discard(),
      );
    },
    /** While it runs the dialog has the focus, which would be lost with the button. */
    skip: (repo: string) =>
      whileRunning(repo, async () => change(repo, { state: 'skipped', message: 'Manually resolved' })),
  };
}
