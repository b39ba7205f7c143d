/*
 * Foretells, for a dialog about changed files, what happens after the person's choice. A coming
 * checkout is described by itself, as possible or blocked; otherwise the targets that will receive
 * a push are picked, and their services decide the wording. The text depends on the actions chosen
 * so far, and nothing is changed here.
 */
import type { PublishTarget } from '#core/desktop/git.ts';
import { isTaskBranchName } from '#core/desktop/isTaskBranchName.ts';
import { listed } from '#core/lib/listed.ts';
import { type ChosenRepository, isNewSecret } from './changedFiles.ts';
import type { ChangesQuestion } from './checkAndPrepareStop.ts';

export interface NextSteps {
  /** None: the timer runs on. */
  readonly before?: ChangesQuestion['before'];
  /** The task's own branch. */
  readonly branch?: string;
}

/**
 * Starts with a space because it is appended to a finished sentence.
 */
const TO_TAKE_ALONG = ' If the changes belong there, stash them now: `git stash pop` brings them back there.';

/** What follows by itself once a person has decided about changed files; nothing when nothing does. */
export function describeNext(
  { before, branch }: NextSteps,
  repositories: readonly ChosenRepository[],
  targets: readonly PublishTarget[],
): string | undefined {
  if (!branch) return undefined;
  if (before === 'checkout') {
    // One ignored file blocks a repository that is on another branch; a new secret doesn't, nor
    // does a repository already on the task's branch.
    const blocked = repositories.filter(
      ({ branch: current, files }) =>
        current !== branch && files.some((file) => file.action === 'ignore' && !isNewSecret(file)),
    );
    if (blocked.length === 0) {
      // Files on another task's branch, such as `task-0a1b2c3d-map`, may have been meant for this
      // task, so the stash hint is added. On main it is left out.
      const isOnOtherTask = repositories.some(
        ({ branch: current, files }) => files.length > 0 && current !== branch && isTaskBranchName(current ?? ''),
      );
      return `Then ${branch} is checked out.${isOnOtherTask ? TO_TAKE_ALONG : ''}`;
    }
    const names = listed(blocked.map(({ name }) => name));
    return `${branch} can't be checked out in ${names} while files there are set to Ignore.`;
  }
  const isCommittedTo = ({ repo }: PublishTarget) =>
    repositories.some(
      ({ name, branch: current, files }) =>
        name === repo && current === branch && files.some(({ action }) => action === 'commit'),
    );
  // A commit chosen now on the task's branch counts for any target. Earlier commits count only
  // when the timer stops or switches and the remote has a known service: with `before` unset,
  // `hasCommits` alone adds nothing.
  const pushed = targets.filter(
    (target) => isCommittedTo(target) || (before && target.service !== undefined && target.hasCommits),
  );
  const text = describePush(branch, before, pushed);
  const bases = pushed.filter(({ isBase }) => isBase).map(({ repo }) => repo);
  // Past this line at least one target is pushed, so `text` is a sentence and can't print as
  // "undefined".
  if (bases.length === 0) return text;
  return `${text} In ${listed(bases)} they go straight to the base branch, without a pull request.`;
}

function describePush(
  branch: string,
  before: NextSteps['before'],
  pushed: readonly PublishTarget[],
): string | undefined {
  // One github target off the base branch is enough for this wording, even when others get no pull
  // request. It must be tested before the broader check for any service.
  if (before && pushed.some(({ service, isBase }) => service === 'github' && !isBase)) {
    return `Then the commits on ${branch} are pushed and a pull request is opened.`;
  }
  if (before && pushed.some(({ service }) => service !== undefined)) return `Then the commits on ${branch} are pushed.`;
  // Reached when the timer runs on, or when no target has a service.
  return pushed.length > 0 ? `Commits to ${branch} are pushed at once.` : undefined;
}
