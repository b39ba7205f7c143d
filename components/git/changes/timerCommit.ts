import { desktopBridge } from '#core/desktop/desktopBridge.ts';
import type { TimerStopBehavior } from '#core/desktop/git.ts';
import { inTurn } from '#core/lib/inTurn.ts';
import { loadOnDemand } from '#core/lib/loadOnDemand.ts';
import type { Timer } from '#core/records/timer.ts';
import { currentSender, isStillSignedIn, type Sender } from '#core/session/session.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { toastError, toastSuccess } from '#ui/toasts/toasts.ts';
import type { ChangesDialog } from './CommitChangesModal.tsx';
import { type Commit, commitFiles } from './commitFiles.ts';
import { commitMessagePlace } from './commitMessagePlace.ts';
import { projectRepositories, uncommittedChanges } from '../projectRepositories.ts';
import { taskBranch } from '../taskBranch/taskBranch.ts';
import type { ChangesDecision } from './useChangesDecision.ts';

/** A task as the git steps need it. */
export interface GitTask {
  readonly id: string;
  readonly title: string | null;
  readonly project_id: string | null;
}

export interface ChangesQuestion {
  /** The project of the timer, for a task that has none. */
  readonly projectId?: string | null;
  /** Adds a commit's message to the timer's notes. */
  readonly addToNotes?: (message: string) => void;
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

const UNREAD = "Couldn't read what has changed.";

/** The timer's stop is sent before its pull request, which may take long. */
const PULL_REQUEST_DELAY_MS = 500;

/** Commits, stashes or leaves changed files, as the person has set or decides now. False: nothing may follow. */
export async function checkAndPrepareStop(task: GitTask, question: ChangesQuestion): Promise<boolean> {
  const { addToNotes, branch, texts = BEFORE_STOP, before = 'stop' } = question;
  const projectId = task.project_id ?? question.projectId;
  if (!projectId) return true;
  const decision = await dealWithChanges(task.title, {
    ...texts,
    projectId,
    addToNotes,
    branch: before === 'stop' ? undefined : branch,
    isBeforeCheckout: before === 'checkout',
    isClosable: before !== 'stop',
  });
  if (!decision) return true;
  const { mayGoOn, commits } = decision;
  // Before a checkout, the branch is the one that follows: nothing was committed to it.
  const isPublished = commits.length > 0 || (mayGoOn && before === 'stop on branch');
  if (branch && before !== 'checkout' && isPublished) {
    publishLater(async () => {
      await desktopBridge()?.gitCreatePR?.(branch, task.title ?? '', projectId);
      await noteInPullRequests(branch, projectId, commits);
    });
  }
  return mayGoOn;
}

/** Lets the person commit what a running timer's project has changed so far. Resolves to whether they did. */
export async function commitProgress(timer: Timer, addToNotes: (message: string) => void): Promise<boolean> {
  const { project_id: projectId, task_id, task_title } = timer;
  const sender = currentSender();
  try {
    const configured = projectId ? await projectRepositories(projectId) : [];
    if (!projectId || configured.length === 0) {
      toastError('This project has no git repositories on this machine.');
      return false;
    }
    const dialog = { ...SAVE_PROGRESS, projectId, configured, addToNotes, isClosable: true };
    const decision = await askInTurn(dialog, sender);
    if (decision === 'nothing changed') toastSuccess('There is nothing to commit.');
    if (typeof decision !== 'object' || decision.commits.length === 0) return false;
    const { commits } = decision;
    if (task_id && task_title) {
      const branch = taskBranch({ id: task_id, title: task_title });
      publishLater(() => noteInPullRequests(branch, projectId, commits));
    }
    return true;
  } catch (error) {
    console.error('[Timer] Failed to check for changes:', error);
    toastError(UNREAD);
    return false;
  }
}

/** Resolves to nothing without a question. Whatever fails on the way to it, the timer is stopped all the same. */
async function dealWithChanges(
  taskTitle: string | null,
  dialog: Omit<ChangesDialog, 'configured' | 'changes'>,
): Promise<ChangesDecision | undefined> {
  const sender = currentSender();
  try {
    const configured = await projectRepositories(dialog.projectId);
    if (configured.length === 0) return undefined;
    switch (await stopBehavior()) {
      case 'prompt': {
        const decision = await askInTurn({ ...dialog, configured }, sender);
        return typeof decision === 'object' ? decision : undefined;
      }
      case 'auto-commit': {
        const { fault } = await commitFiles(taskTitle ?? '', dialog.projectId);
        if (fault) {
          console.error('[TimerCommit] Auto-commit failed:', fault);
          toastError(`Couldn't commit your changes. ${fault}`);
        }
        return undefined;
      }
      default:
        return undefined;
    }
  } catch (error) {
    console.error('[TimerCommit] Failed to check timer stop behavior:', error);
    toastError(UNREAD);
    return undefined;
  }
}

async function stopBehavior(): Promise<TimerStopBehavior> {
  const answer = await desktopBridge()?.gitGetTimerStopBehavior?.();
  return answer?.success ? answer.behavior || 'prompt' : 'leave-as-is';
}

/** Asks about the files that are changed when the questions before this one are answered, and tells what it can't read. */
function askInTurn(
  dialog: Omit<ChangesDialog, 'changes'>,
  sender: Sender,
): Promise<ChangesDecision | 'nothing changed' | 'nothing read'> {
  return inTurn('changed files', async () => {
    const [changes, { askAboutChanges }] = await Promise.all([
      uncommittedChanges(dialog.projectId),
      loadOnDemand(() => import('./CommitChangesModal.tsx')),
    ]);
    if (!isStillSignedIn(sender)) return { mayGoOn: false, commits: [] };
    const { repos, unread } = changes;
    if (repos.length > 0) return askAboutChanges({ ...dialog, changes });
    if (unread.length === 0) {
      noteLeftCommit(dialog);
      return 'nothing changed';
    }
    // A checkout fails there next, and says so itself.
    if (!dialog.isBeforeCheckout) {
      const faults = unread.map(({ name, message }) => `${name}: ${message}`);
      toastError(`${UNREAD} ${faults.join('\n')}`);
    }
    return 'nothing read';
  });
}

/** Notes the message of a commit that was made while its page was left or killed. */
function noteLeftCommit({ projectId, addToNotes }: Pick<ChangesDialog, 'projectId' | 'addToNotes'>): void {
  const place = commitMessagePlace(projectId);
  const message = unsentTexts.now().get(place)?.sent;
  if (!message || !addToNotes) return;
  addToNotes(message);
  unsentTexts.remove(place);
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
