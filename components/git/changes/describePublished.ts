/*
 * Turns the results of publishing a branch into a short message. Pushes to a base branch get a
 * sentence of their own, after the one on the other repositories, because no pull request belongs
 * to them.
 */
import type { PullRequestResult } from '#core/desktop/git.ts';
import { listed } from '#core/lib/listed.ts';

/** Says which repositories' branch was pushed, and where a pull request was opened; nothing when neither was. */
export function describePublished(branch: string, results: readonly PullRequestResult[]): string | undefined {
  const bases = results.filter(({ hasPushed, isBase }) => hasPushed && isBase).map(({ repo }) => repo);
  const others = describeOthers(
    branch,
    results.filter(({ isBase }) => !isBase),
  );
  if (bases.length === 0) return others;
  const straight = `Pushed ${branch} of ${listed(bases)}, straight to the base branch.`;
  return others ? `${others} ${straight}` : straight;
}

function describeOthers(branch: string, results: readonly PullRequestResult[]): string | undefined {
  const namesOf = (done: 'hasPushed' | 'hasOpened') =>
    listed(results.filter((result) => result[done]).map(({ repo }) => repo));
  const pushed = namesOf('hasPushed');
  const opened = namesOf('hasOpened');
  // The plural follows the number of repositories where one was opened, not of those pushed.
  const pullRequests = results.filter(({ hasOpened }) => hasOpened).length > 1 ? 'pull requests' : 'a pull request';
  if (!opened) return pushed ? `Pushed ${branch} of ${pushed}.` : undefined;
  // Both names come from the same list in the same order, so equal text means the same
  // repositories.
  if (pushed === opened) return `Pushed ${branch} of ${pushed} and opened ${pullRequests}.`;
  // Empty when nothing was pushed, which leaves just the second sentence.
  const first = pushed && `Pushed ${branch} of ${pushed}. `;
  return `${first}Opened ${pullRequests} for ${branch} of ${opened}.`;
}
