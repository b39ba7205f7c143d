import type { PublishTarget } from '#core/desktop/git.ts';
import type { ChosenRepository } from './changedFiles.ts';
import type { ChangesQuestion } from './checkAndPrepareStop.ts';

export interface NextSteps {
  /** None: the timer runs on. */
  readonly before?: ChangesQuestion['before'];
  /** The task's own branch. */
  readonly branch?: string;
}

/** What follows by itself once a person has decided about changed files; nothing when nothing does. */
export function describeNext(
  { before, branch }: NextSteps,
  repositories: readonly ChosenRepository[],
  targets: readonly PublishTarget[],
): string | undefined {
  if (!branch) return undefined;
  if (before === 'checkout') return `Then ${branch} is checked out.`;
  const isCommittedTo = ({ repo }: PublishTarget) =>
    repositories.some(
      ({ name, branch: current, files }) =>
        name === repo && current === branch && files.some(({ action }) => action === 'commit'),
    );
  const isAt = (service: PublishTarget['service']) =>
    targets.some((target) => target.service === service && (target.hasCommits || isCommittedTo(target)));
  if (before && isAt('github')) return `Then the commits on ${branch} are pushed and a pull request is opened.`;
  if (before && isAt('bitbucket')) return `Then the commits on ${branch} are pushed.`;
  return targets.some(isCommittedTo) ? `Commits to ${branch} are pushed at once.` : undefined;
}
