/*
 * Keeps the failure and the state of each repository after a failed checkout, and offers ways to
 * go on. Stashing and forcing both read the changed files, have the desktop program put them away
 * through clear, and then try the whole checkout again; skipping only marks the repository here.
 * Each action runs inside whileRunning, which tells the caller what is in progress.
 */
import { useState } from 'react';
import { desktopBridge } from '#core/desktop/desktopBridge.ts';
import type { Told } from '#core/desktop/messages.ts';
import { confirmDiscard } from './confirmDiscard.ts';
import { projectChanges } from './projectHasGitRepos.ts';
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
  // The given checkout supplies only the starting values of the failure and the states; later
  // attempts replace them here.
  const [failure, setFailure] = useState(checkout.failure);
  const [states, setStates] = useState(checkout.states);
  const [running, setRunning] = useState<{ readonly repo?: string }>();

  const change = (repo: string, changes: Partial<RepositoryState>) =>
    setStates((known) => known.map((one) => (one.repo === repo ? { ...one, ...changes } : one)));

  /** The desktop program tries all of them or none. Resolves to how they stand then. */
  const tryAgain = async (): Promise<readonly RepositoryState[]> => {
    const attempt = await tryCheckout(branch, projectId);
    const next = withResults(states, attempt?.results ?? []);
    setStates(next);
    if (attempt?.failure) setFailure(attempt.failure);
    return next;
  };

  const whileRunning = async <Result>(repo: string | undefined, run: () => Promise<Result>): Promise<Result> => {
    // An object without a repo means that all are being tried, whereas undefined means that
    // nothing runs.
    setRunning({ repo });
    try {
      return await run();
    } finally {
      // Also reached when the action throws, so the dialog does not stay busy.
      setRunning(undefined);
    }
  };

  const changedFiles = async (repo: string): Promise<readonly string[]> => {
    const changes = (await projectChanges(projectId)).find(({ name }) => name === repo);
    // A repository that is not among the changes counts as having no changed files.
    return changes?.files.map(({ path }) => path) ?? [];
  };

  /** Has changed files put away, and tries again when they are. */
  const clear = async (repo: string, putAway: () => Promise<Told<{ results?: readonly FileResult[] }>> | undefined) => {
    // A missing call becomes a rejected promise, so it is reported in the same way as a call that
    // failed.
    const asked = putAway() ?? Promise.reject(new Error('This needs a newer version of the desktop program.'));
    const told = await asked.catch((error: Error) => ({ success: false, message: error.message, results: [] }));
    if (told.success) return tryAgain();
    const failures = told.results?.filter(({ success }) => !success) ?? [];
    const reasons = failures.map(({ file, message }) => `${file}: ${message}`);
    // Puts the general message first and each failed file on a line below: "Not stashed", then
    // "a.txt: locked".
    change(repo, { message: [told.message, ...reasons].join('\n') });
  };

  return {
    failure,
    states,
    running,
    retry: (repo?: string) => whileRunning(repo, tryAgain),
    stash: (repo: string) =>
      whileRunning(repo, async () => {
        const files = await changedFiles(repo);
        await clear(repo, () => desktopBridge()?.gitStashFiles?.(repo, files, projectId));
      }),
    async force(repo: string) {
      // The files are read before the question, so the person sees the same list that is discarded
      // later. Nothing counts as running while the question is open.
      const files = await whileRunning(repo, () => changedFiles(repo));
      const discard = () => clear(repo, () => desktopBridge()?.gitDiscardFiles?.(repo, files, projectId));
      // With no files there is nothing to confirm; clear runs with the empty list and, on success,
      // tries the checkout again.
      if (files.length === 0) return whileRunning(repo, discard); // settled elsewhere meanwhile
      // The promise of force does not wait for the answer: discarding starts from this callback
      // and marks itself as running again.
      confirmDiscard(repo, files, () => void whileRunning(repo, discard));
    },
    /** While it runs the dialog has the focus, which would be lost with the button. */
    skip: (repo: string) =>
      whileRunning(repo, async () => change(repo, { state: 'skipped', message: 'Manually resolved' })),
  };
}

interface FileResult {
  readonly file: string;
  readonly success: boolean;
  readonly message: string;
}
