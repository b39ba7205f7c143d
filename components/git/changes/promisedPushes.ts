import type { PullRequestResult } from '#core/desktop/git.ts';
import { makeUuid } from '#core/lib/makeUuid.ts';
import { registerPersonalState } from '#core/session/personalState.ts';
import { currentSender, isStillSignedIn } from '#core/session/session.ts';
import { unsentRecords } from '#core/session/unsentRecords.ts';
import { returnToBranch } from '../checkout/returnToBranch.ts';
import type { GitTask } from '../taskBranch/taskBranch.ts';
import type { Commit } from './commitFiles.ts';
import { noteInPullRequests, publishInTurn, requestPullRequest } from './pullRequests.ts';

/** A task's branch that is to be pushed, with a pull request. */
interface PromisedPush {
  readonly branch: string;
  readonly task: Pick<GitTask, 'id' | 'title'>;
  readonly projectId: string;
  /** Those that its pull request is to tell of. */
  readonly commits: readonly Commit[];
  /** No dialog has said that it follows. */
  readonly isUnasked: boolean;
}

export interface AfterPush {
  /** Told the address of the task's pull request. */
  readonly notePullRequest?: (address: string) => void;
  /** Whether the person has taken up the task again, once its timer has stopped. */
  readonly isGoingOn?: () => boolean;
}

const unsent = unsentRecords<PromisedPush>('promisedPush');

/** Those that have found no connection. */
const offline = new Set<string>();
const underWay = new Set<Promise<void>>();
registerPersonalState(() => offline.clear());

/** Pushes that a person expects. They stay on this machine until they are done, whatever becomes of the page. */
export const promisedPushes = {
  /** One with the `key` of another that still waits takes its place. */
  add(push: PromisedPush, after: AfterPush, key = makeUuid()): void {
    unsent.keep(key, push, '');
    void publish(key, push, after);
  },

  /** Does what a closed page has left, and what has found no connection before. */
  doLeft: (afterPush: (taskId: GitTask['id']) => AfterPush): Promise<void> =>
    unsent.sendLeft(
      (key, push) => publish(key, push, afterPush(push.task.id), true),
      (key) => offline.delete(key),
    ),

  /** Resolves when none is under way in this window. */
  whenDone: (): Promise<unknown> => Promise.all(underWay),
};

async function publish(key: string, push: PromisedPush, after: AfterPush, isAgain = false): Promise<void> {
  const { branch, projectId } = push;
  const sender = currentSender();
  const published = publishInTurn(branch, async () => {
    if (!isStillSignedIn(sender)) return; // it waits until they are back
    await returnToBranch(branch, projectId, after.isGoingOn ?? (() => false), async () => {
      const results = await publishNow(push, after, isAgain);
      if (!isStillSignedIn(sender)) return;
      if (results.some(({ isOffline }) => isOffline)) offline.add(key);
      else unsent.remove(key);
    });
  });
  underWay.add(published);
  await published;
  underWay.delete(published);
}

async function publishNow(
  { branch, task, projectId, commits, isUnasked }: PromisedPush,
  { notePullRequest }: AfterPush,
  isAgain: boolean,
): Promise<readonly PullRequestResult[]> {
  const sender = currentSender();
  const { address, told, results = [] } = await requestPullRequest(branch, task.title, projectId, isUnasked || isAgain);
  if (!isStillSignedIn(sender)) return [];
  if (address) notePullRequest?.(address);
  const isPublished = (name: string) => results.some(({ repo, success }) => success && repo === name);
  // The first try may have told their pull requests of the commits.
  const left = commits.map(({ message, repositories }) => ({
    message,
    repositories: repositories.filter(({ name }) => !isPublished(name)),
  }));
  return [...results, ...(await noteInPullRequests(branch, projectId, isAgain ? left : commits, told))];
}
