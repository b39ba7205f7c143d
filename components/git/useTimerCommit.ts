import { useMemo } from 'react';
import { desktopBridge } from '#core/desktop/desktopBridge.ts';
import type { TimerStopBehavior } from '#core/desktop/git.ts';
import { toastError, toastSuccess } from '#core/feedback/toasts.ts';
import { loadOnDemand } from '#core/lib/loadOnDemand.ts';
import type { Timer } from '#core/records/timer.ts';
import { registerPersonalState } from '#core/session/personalState.ts';
import { inTurn } from '../timers/inTurn.ts';
import { useTimerActions } from '../timers/useTimerActions.ts';
import type { ChangesDialog } from './CommitChangesModal.tsx';
import { type Commit, commitFiles } from './commitFiles.ts';
import { changedRepositories, projectRepositories } from './projectRepositories.ts';
import { taskBranch } from './taskBranch.ts';
import type { ChangesDecision } from './useChangesDecision.ts';

/** A task as the git steps need it. */
export interface GitTask {
  readonly id: string;
  readonly title: string | null;
  readonly project_id: string | null;
}

export interface ChangesQuestion {
  /** Gets the commit's message into its notes. */
  readonly timer?: Timer;
  /** The task's own branch. */
  readonly branch?: string;
  /** In place of the usual words. */
  readonly texts?: { readonly title: string; readonly description: string };
  /**
   * What is to follow: the end of a timer, that of one whose work was surely done on the task's branch, or another branch
   * in the place of the current one.
   */
  readonly before?: 'stop' | 'stop on branch' | 'checkout';
}

const BEFORE_STOP = {
  title: 'Commit Changes?',
  description: 'You have uncommitted changes. Would you like to commit them before stopping the timer?',
};
const SAVE_PROGRESS = {
  title: 'Save Progress',
  description: 'Save your work in progress without stopping the timer.',
};
const GO_ON: ChangesDecision = { mayGoOn: true, commits: [] };
const STAY: ChangesDecision = { mayGoOn: false, commits: [] };

/** The stop goes first. */
const PULL_REQUEST_DELAY_MS = 500;

let signOuts = 0;
registerPersonalState(() => void (signOuts += 1));

/** What becomes of the changed files of a task's project, on machines that know its repositories. */
export function useTimerCommit() {
  const { save } = useTimerActions();
  return useMemo(() => {
    /** The person may have written more into the notes by now. */
    const noteCommits = async (timer: Timer | undefined, commits: readonly Commit[]) => {
      const messages = new Set(commits.map(({ message }) => message));
      if (!timer || messages.size === 0) return;
      await save(timer, ({ notes }) => ({ notes: [notes, ...messages].filter(Boolean).join('\n') }));
    };

    return {
      /** Commits, stashes or leaves changed files, as the person has set or decides now. False: nothing may follow. */
      async checkAndPrepareStop(task: GitTask, question: ChangesQuestion = {}): Promise<boolean> {
        const { timer, branch, texts = BEFORE_STOP, before = 'stop' } = question;
        const projectId = task.project_id ?? timer?.project_id;
        if (!projectId) return true;
        const { mayGoOn, commits } = await dealWithChanges(projectId, task.title, {
          ...texts,
          branch: before === 'stop' ? undefined : branch,
          isBeforeCheckout: before === 'checkout',
          isClosable: before !== 'stop',
        });
        await noteCommits(timer, commits);
        // Before a checkout, the branch is the one that follows: nothing was committed to it.
        const isPublished = commits.length > 0 || (mayGoOn && before === 'stop on branch');
        if (branch && before !== 'checkout' && isPublished) {
          publishLater(async () => {
            await desktopBridge()?.gitCreatePR?.(branch, task.title ?? '', projectId);
            await noteInPullRequests(branch, projectId, commits);
          });
        }
        return mayGoOn;
      },

      /** Lets the person commit what a running timer's project has changed so far. */
      async saveProgress(timer: Timer): Promise<void> {
        const { project_id: projectId, task_id, task_title } = timer;
        const signOutsBefore = signOuts;
        try {
          const configured = projectId ? await projectRepositories(projectId) : [];
          if (!projectId || configured.length === 0) {
            return toastError('This project has no git repositories on this machine.');
          }
          const decision = await askInTurn(
            projectId,
            { ...SAVE_PROGRESS, configured, isClosable: true },
            signOutsBefore,
          );
          if (!decision) return toastSuccess('There is nothing to commit.');
          await noteCommits(timer, decision.commits);
          if (!task_id || !task_title) return;
          const branch = taskBranch({ id: task_id, title: task_title });
          if (decision.commits.length > 0) publishLater(() => noteInPullRequests(branch, projectId, decision.commits));
        } catch (error) {
          console.error('[Timer] Failed to check for changes:', error);
          toastError("Couldn't read what has changed.");
        }
      },
    };
  }, [save]);
}

/** Whatever fails on the way to the question, the timer is stopped all the same. */
async function dealWithChanges(
  projectId: string,
  title: string | null,
  dialog: Omit<ChangesDialog, 'projectId' | 'configured' | 'changed'>,
): Promise<ChangesDecision> {
  const signOutsBefore = signOuts;
  try {
    const configured = await projectRepositories(projectId);
    if (configured.length === 0) return GO_ON;
    switch (await stopBehavior()) {
      case 'prompt':
        return (await askInTurn(projectId, { ...dialog, configured }, signOutsBefore)) ?? GO_ON;
      case 'auto-commit': {
        const { fault } = await commitFiles(title ?? '', projectId);
        if (fault) {
          console.error('[TimerCommit] Auto-commit failed:', fault);
          toastError(`Couldn't commit your changes. ${fault}`);
        }
        return GO_ON;
      }
      default:
        return GO_ON;
    }
  } catch (error) {
    console.error('[TimerCommit] Failed to check timer stop behavior:', error);
    return GO_ON;
  }
}

async function stopBehavior(): Promise<TimerStopBehavior> {
  const answer = await desktopBridge()?.gitGetTimerStopBehavior?.();
  return answer?.success ? answer.behavior || 'prompt' : 'leave-as-is';
}

/** Asks about the files that are changed when the questions before this one are answered; to nothing when none are. */
function askInTurn(
  projectId: string,
  dialog: Omit<ChangesDialog, 'projectId' | 'changed'>,
  signOutsBefore: number,
): Promise<ChangesDecision | undefined> {
  return inTurn('changed files', async () => {
    const [changed, { askAboutChanges }] = await Promise.all([
      changedRepositories(projectId),
      loadOnDemand(() => import('./askAboutChanges.tsx')),
    ]);
    if (signOuts !== signOutsBefore) return STAY;
    return changed.length > 0 ? askAboutChanges({ ...dialog, projectId, changed }) : undefined;
  });
}

async function noteInPullRequests(branch: string, projectId: string, commits: readonly Commit[]): Promise<void> {
  for (const { message, repositories } of commits) {
    await desktopBridge()?.gitUpdatePR?.(branch, message, projectId, repositories);
  }
}

function publishLater(publish: () => Promise<void>): void {
  setTimeout(() => {
    publish().catch((error: unknown) => console.error('[TimerCommit] Failed to create/update PR:', error));
  }, PULL_REQUEST_DELAY_MS);
}
