import { desktopBridge } from '#core/desktop/desktopBridge.ts';
import type { TimerStopBehavior } from '#core/desktop/git.ts';
import { currentSender, isStillSignedIn } from '#core/session/session.ts';
import { toastError, toastWarning } from '#ui/toasts/toasts.ts';
import { agentTaskIn, projectRepositories, uncommittedChanges } from '../projectRepositories.ts';
import type { GitTask } from '../taskBranch/taskBranch.ts';
import { askAboutChangesInTurn, UNREAD } from './askAboutChangesInTurn.ts';
import type { ChangesDialog } from './CommitChangesModal.tsx';
import type { Commit } from './commitFiles.ts';
import { commitUnasked } from './commitUnasked.ts';
import { lateCommits } from './lateCommits.ts';
import { type AfterPush, promisedPushes } from './promisedPushes.ts';
import type { ChangesDecision } from './useChangesDecision.ts';

export interface ChangesQuestion extends AfterPush {
  /** The project of the timer, in whose repositories the work is: the task may have moved to another one since. */
  readonly projectId?: string | null;
  /** Adds a commit's message to the timer's notes. */
  readonly addToNotes?: (message: string) => void;
  /** The task's own branch. */
  readonly branch?: string;
  /** In place of the usual words. */
  readonly texts?: { readonly title: string; readonly description: string };
  /**
   * What it is about: a timer that has stopped, one that has given way to that of a task in the same repositories, or only
   * another branch in the place of the current one.
   */
  readonly before?: 'stop' | 'switch' | 'checkout';
}

const AFTER_STOP = {
  title: 'Commit Changes?',
  description: 'The timer has stopped. Would you like to commit your uncommitted changes?',
};

/**
 * Commits, stashes or leaves changed files, as the person has set or decides now. False: no other branch may follow. The
 * pull request of a task whose timer has ended is asked for, whatever was decided.
 */
export async function checkAndPrepareStop(task: GitTask, question: ChangesQuestion): Promise<boolean> {
  const { addToNotes, notePullRequest, isGoingOn, branch, texts = AFTER_STOP, before = 'stop' } = question;
  const projectId = question.projectId ?? task.project_id;
  if (!projectId) return true;
  const sender = currentSender();
  // Before a mere checkout, nobody knows whose work lies there: only that it isn't the next task's.
  const work = before === 'checkout' ? `Before "${task.title}"` : task.title;
  const decision = await dealWithChanges(work, { ...texts, projectId, addToNotes, branch, before });
  if (!decision) return true;
  const { mayGoOn, commits, isUnasked = false, hasLeft = !isUnasked && commits.length === 0 } = decision;
  if (!isStillSignedIn(sender)) return mayGoOn;
  if (before === 'checkout') {
    lateCommits.publish(projectId, commits, branch);
  } else if (branch) {
    const { id, title } = task;
    const push = { branch, task: { id, title }, projectId, commits, isUnasked };
    const after = { notePullRequest, isGoingOn };
    promisedPushes.add(push, after);
    const publishLate = (late: readonly Commit[]) =>
      promisedPushes.add({ ...push, commits: late, isUnasked: true }, after);
    lateCommits.expect(projectId, branch, hasLeft ? publishLate : undefined);
  }
  return mayGoOn;
}

interface Outcome extends ChangesDecision {
  /** No dialog has said what follows. */
  readonly isUnasked?: true;
  /** Changed files stay as they are, though nobody has decided so. */
  readonly hasLeft?: boolean;
}

/** Resolves to nothing without repositories. Whatever fails on the way to a question, the timer is stopped all the same. */
async function dealWithChanges(
  work: string | null,
  dialog: Omit<ChangesDialog, 'configured' | 'changes'>,
): Promise<Outcome | undefined> {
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
      return { mayGoOn: true, commits: [], isUnasked: true, hasLeft: repos.length > 0 };
    }
    if (behavior === 'prompt') {
      const decision = await askAboutChangesInTurn({ ...dialog, configured }, sender);
      if (typeof decision === 'object') return decision;
    }
    if (behavior === 'auto-commit') {
      const commit = await commitUnasked(work, dialog.projectId);
      // Pull requests are told of messages that somebody wrote.
      return { mayGoOn: true, commits: dialog.before === 'checkout' ? [commit] : [], isUnasked: true };
    }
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
