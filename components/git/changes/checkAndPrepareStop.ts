import { desktopBridge } from '#core/desktop/desktopBridge.ts';
import type { TimerStopBehavior } from '#core/desktop/git.ts';
import { currentSender } from '#core/session/session.ts';
import { toastError, toastWarning } from '#ui/toasts/toasts.ts';
import { returnToBranch } from '../checkout/returnToBranch.ts';
import { agentTaskIn, projectRepositories, uncommittedChanges } from '../projectRepositories.ts';
import type { GitTask } from '../taskBranch/taskBranch.ts';
import { askAboutChangesInTurn, UNREAD } from './askAboutChangesInTurn.ts';
import type { ChangesDialog, EndingTimer } from './CommitChangesModal.tsx';
import { commitUnasked } from './commitUnasked.ts';
import { noteInPullRequests, publishLater, requestPullRequest } from './pullRequests.ts';
import type { ChangesDecision } from './useChangesDecision.ts';

export interface ChangesQuestion {
  /** The project of the timer, for a task that has none. */
  readonly projectId?: string | null;
  /** Adds a commit's message to the timer's notes. */
  readonly addToNotes?: (message: string) => void;
  /** The one that is to end, or has. */
  readonly timer?: EndingTimer;
  /** Told the address of the task's pull request. */
  readonly notePullRequest?: (address: string) => void;
  /** Whether the person has taken up the task again, once its timer has stopped. */
  readonly isGoingOn?: () => boolean;
  /** The task's own branch. */
  readonly branch?: string;
  /** In place of the usual words. */
  readonly texts?: { readonly title: string; readonly description: string };
  /**
   * What is to follow: the end of a timer, that of one whose work was surely done on the task's branch, that of one whose
   * branch gives way to the next task's, or only another branch in the place of the current one.
   */
  readonly before?: 'stop' | 'stop on branch' | 'switch' | 'checkout';
}

const BEFORE_STOP = {
  title: 'Commit Changes?',
  description: 'You have uncommitted changes. Would you like to commit them before stopping the timer?',
};

/**
 * Commits, stashes or leaves changed files, as the person has set or decides now. False: nothing may follow. When a timer
 * ends by it, the task's pull request is asked for.
 */
export async function checkAndPrepareStop(task: GitTask, question: ChangesQuestion): Promise<boolean> {
  const {
    addToNotes,
    timer,
    notePullRequest,
    isGoingOn = () => false,
    branch,
    texts = BEFORE_STOP,
    before = 'stop',
  } = question;
  const projectId = task.project_id ?? question.projectId;
  if (!projectId) return true;
  // Before a mere checkout, nobody knows whose work lies there: only that it isn't the next task's.
  const work = before === 'checkout' ? `Before "${task.title}"` : task.title;
  const decision = await dealWithChanges(work, {
    ...texts,
    projectId,
    addToNotes,
    timer,
    branch,
    before,
    isClosable: before !== 'stop',
  });
  if (!decision) return true;
  const { mayGoOn, commits, isUnasked = false } = decision;
  // Before a mere checkout, the branch is the one that follows: nothing was committed to it.
  if (branch && before !== 'checkout' && (mayGoOn || commits.length > 0)) {
    const publish = async () => {
      const { address, told } = await requestPullRequest(branch, task.title, projectId, isUnasked);
      if (address) notePullRequest?.(address);
      await noteInPullRequests(branch, projectId, commits, told);
    };
    publishLater(branch, () => returnToBranch(branch, projectId, isGoingOn, publish));
  }
  return mayGoOn;
}

/** Resolves to nothing without repositories. Whatever fails on the way to a question, the timer is stopped all the same. */
async function dealWithChanges(
  work: string | null,
  dialog: Omit<ChangesDialog, 'configured' | 'changes'>,
): Promise<(ChangesDecision & { /** The dialog says what follows. */ readonly isUnasked?: true }) | undefined> {
  const sender = currentSender();
  let hasRepositories = false;
  try {
    const configured = await projectRepositories(dialog.projectId);
    hasRepositories = configured.length > 0;
    const behavior = hasRepositories && (await stopBehavior());
    const agentTask = behavior && behavior !== 'leave-as-is' ? await agentTaskIn(dialog.projectId) : undefined;
    if (agentTask !== undefined) {
      // Half of what an agent does is no commit, and is not to be put away under its hands.
      const { repos } = await uncommittedChanges(dialog.projectId);
      if (repos.length > 0) {
        toastWarning(`Nothing was committed: Claude is still working on "${agentTask}".`);
      }
      return { mayGoOn: true, commits: [], isUnasked: true };
    }
    if (behavior === 'prompt') {
      const decision = await askAboutChangesInTurn({ ...dialog, configured }, sender);
      if (typeof decision === 'object') return decision;
    }
    if (behavior === 'auto-commit') await commitUnasked(work, dialog.projectId);
  } catch (error) {
    console.error('[TimerCommit] Failed to check timer stop behavior:', error);
    toastError(UNREAD);
  }
  return hasRepositories ? { mayGoOn: true, commits: [], isUnasked: true } : undefined;
}

async function stopBehavior(): Promise<TimerStopBehavior> {
  const answer = await desktopBridge()?.gitGetTimerStopBehavior?.();
  return answer?.success ? answer.behavior || 'prompt' : 'leave-as-is';
}
