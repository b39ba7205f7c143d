import { useRef, useState } from 'react';
import { desktopBridge } from '#core/desktop/desktopBridge.ts';
import type { FileOfRepository, RepositoryEntry } from '#core/desktop/git.ts';
import { holdsSecrets } from '#core/desktop/holdsSecrets.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { confirmDiscard } from '../confirmDiscard.ts';
import { failureText } from '../failureText.ts';
import { type UncommittedChanges, uncommittedChanges } from '../projectRepositories.ts';
import { toastNotes } from '../toastNotes.ts';
import { toastStashed } from '../toastStashed.ts';
import { changedOnes, chooseFiles, type FileAction, filesOn, secretsFirst, withAction } from './changedFiles.ts';
import { type Commit, commitFiles } from './commitFiles.ts';
import { commitMessagePlace } from './commitMessagePlace.ts';
import type { FileStep } from './fileSteps.ts';
import { runFileActions } from './runFileActions.ts';

export interface ChangedProject {
  readonly projectId: string;
  readonly configured: readonly RepositoryEntry[];
  readonly changes: UncommittedChanges;
  /** Adds a commit's message to the notes of the timer that it belongs to. */
  readonly addToNotes?: (message: string) => void;
}

export interface ChangesDecision {
  /** Whether what waits for the decision may follow. */
  readonly mayGoOn: boolean;
  /** What was committed on the way, also when the person then gave up. */
  readonly commits: readonly Commit[];
}

/** Carries out what a person decides about changed files. Whatever fails is told, and they decide again. */
export function useChangesDecision(
  { projectId, configured, changes, addToNotes }: ChangedProject,
  decide: (decision: ChangesDecision) => void,
) {
  const names = [...new Set(configured.map(({ name }) => name))];
  const [repositories, setRepositories] = useState(() => chooseFiles(names, changes));
  const [steps, setSteps] = useState<readonly FileStep[]>([]);
  const [doing, setDoing] = useState<string>();
  const [failure, setFailure] = useState<string>();
  const [isApplied, setIsApplied] = useState(false);
  const commits = useRef<readonly Commit[]>([]);

  const end = (mayGoOn: boolean) => decide({ mayGoOn, commits: commits.current });
  const hasPending = filesOn(repositories, 'stash', 'discard').length > 0;

  /** Does what ends the dialog, unless it `staysOpen`. `work` resolves to what went wrong, if anything. */
  const run = async (text: string, work: () => Promise<string | undefined>, staysOpen = false) => {
    setDoing(text);
    setFailure(undefined);
    const failed = await work().catch((error: Error) => error.message);
    if (!failed && !staysOpen) return end(true);
    setFailure(failed);
    const now = await uncommittedChanges(projectId).catch(() => undefined);
    if (now) setRepositories((before) => chooseFiles(names, now, before));
    setDoing(undefined);
  };
  const applyActions = () => runFileActions(repositories, projectId, { report: setDoing, show: setSteps });

  return {
    repositories,
    steps,
    /** What goes on right now; nothing while the person may decide. */
    doing,
    failure,
    /** Files were stashed or discarded without a commit to follow: the person sees how that went. */
    isApplied,
    end,
    choose: (file: FileOfRepository, action: FileAction) => setRepositories(withAction(repositories, file, action)),

    commit: (message: string) =>
      run('Committing changes...', async () => {
        if (hasPending && !(await applyActions())) {
          return 'Nothing was committed, because some files could not be stashed or discarded. They are set to Ignore now.';
        }
        setDoing('Committing changes...');
        const now = chooseFiles(names, await uncommittedChanges(projectId), repositories);
        const moved = changedOnes(now).filter(
          ({ name, branch }) => branch !== repositories.find((repository) => repository.name === name)?.branch,
        );
        if (moved.length > 0) {
          const where = moved.map(({ name }) => name).join(', ');
          return `Nothing was committed, because the branch has changed meanwhile in ${where}.`;
        }
        const leftOut = filesOn(now, 'ignore');
        const secrets = filesOn(now, 'commit').filter(({ path }) => holdsSecrets(path));
        const place = commitMessagePlace(projectId);
        unsentTexts.keep(place, { sent: message });
        const { commit, failure: failed } = await commitFiles(message, projectId, leftOut, secrets);
        if (commit.repositories.length > 0) {
          // At once, since a sign-out closes the dialog; and once, though some repositories may have failed at first.
          const isNoted = commits.current.some((earlier) => earlier.message === message);
          if (!isNoted) addToNotes?.(message);
          unsentTexts.keep(place, { sent: undefined });
          commits.current = [...commits.current, commit];
        }
        return failed;
      }),

    async skip() {
      if (!hasPending) return end(true);
      const apply = async () => void (await applyActions());
      await run('Initializing file operations...', apply, true);
      setIsApplied(true);
    },

    stashAll: () =>
      run('Stashing changes...', async () => {
        const answer = await desktopBridge()?.gitStashChanges?.(projectId);
        if (!answer) return TOO_OLD;
        if (!('repos' in answer)) return answer.error;
        toastStashed(answer.repos.filter(({ hasStashed }) => hasStashed).map(({ name }) => name));
        return failureText(answer.repos, ({ name }) => name);
      }),

    /** Discards all changes on the way to another branch, once the person has seen which they are by now. */
    async forceCheckout(branch: string) {
      const now = await uncommittedChanges(projectId, branch).catch(() => undefined);
      const changed = changedOnes(now ? chooseFiles(names, now, repositories) : repositories);
      const files = changed.flatMap(({ name, files }) => files.map((file) => ({ ...file, repo: name })));
      const lost = secretsFirst(files.filter(({ isSpared }) => !isSpared)).map(({ repo, path }) => ({ repo, path }));
      const force = () =>
        run('Force checkout...', async () => {
          const answer = await desktopBridge()?.gitForceCheckout?.(branch, projectId, lost);
          if (!answer) return TOO_OLD;
          if (!answer.success) return answer.error;
          toastNotes(answer.results);
          return failureText(answer.results, ({ repo }) => repo);
        });
      if (lost.length === 0) return force();
      const losing = new Set(lost.map(({ repo }) => repo));
      const losses = lost.map(({ repo, path }) => `${repo}: ${path}`);
      confirmDiscard([...losing].join(', '), losses, () => void force());
    },
  };
}

const TOO_OLD = 'This version of the desktop program cannot do that.';
