/*
 * Saves the work of a running timer without ending it. It looks for the project's repositories,
 * gives way to an agent at work there, asks the person about the changed files, and then publishes
 * the commits in the background. The order matters: the question comes after the agent check, so
 * half-written files are not offered. A failure along the way becomes a toast and `false`.
 */
import type { Timer } from '#core/records/timer.ts';
import { currentSender } from '#core/session/session.ts';
import { toastError, toastSuccess, toastWarning } from '#ui/toasts/toasts.ts';
import { agentTaskIn, projectRepositories } from '../projectRepositories.ts';
import { taskBranch } from '../taskBranch/taskBranch.ts';
import { askAboutChangesInTurn, UNREAD } from './askAboutChangesInTurn.ts';
import { noteInPullRequests, publishInTurn } from './pullRequests.ts';

const SAVE_PROGRESS = {
  title: 'Save Progress',
  description: 'Save your work in progress without stopping the timer.',
};

/** Lets the person commit what a running timer's project has changed so far. Resolves to whether they did. */
export async function commitProgress(timer: Timer, addToNotes: (message: string) => void): Promise<boolean> {
  const { project_id: projectId, task_id, task_title } = timer;
  const sender = currentSender();
  try {
    const configured = projectId ? await projectRepositories(projectId) : [];
    // No project and a project without repositories end alike; past this point `projectId` is a
    // string.
    if (!projectId || configured.length === 0) {
      toastError('This project has no git repositories on this machine.');
      return false;
    }
    const agentTask = await agentTaskIn(projectId);
    if (agentTask !== undefined) {
      // What has changed may be the half of what an agent does.
      toastWarning(`Nothing was committed: Claude is still working on "${agentTask}".`);
      return false;
    }
    // Needs both id and title; without them the dialog gets no branch and nothing is published
    // below.
    const branch = task_id && task_title ? taskBranch({ id: task_id, title: task_title }) : undefined;
    const dialog = { ...SAVE_PROGRESS, projectId, configured, addToNotes, branch };
    const decision = await askAboutChangesInTurn(dialog, sender);
    if (decision === 'nothing changed') toastSuccess('There is nothing to commit.');
    // A decision is either a word, such as 'nothing changed', or an object with commits. Words and
    // an empty list both mean that nothing was committed.
    if (typeof decision !== 'object' || decision.commits.length === 0) return false;
    const { commits } = decision;
    // Not awaited: publishing first waits half a second and its turn for the branch, and
    // `publishInTurn` logs its own failures.
    if (branch) void publishInTurn(branch, () => noteInPullRequests(branch, projectId, commits));
    return true;
  } catch (error) {
    console.error('[Timer] Failed to check for changes:', error);
    toastError(UNREAD);
    return false;
  }
}
