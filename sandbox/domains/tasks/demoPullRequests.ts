import type { PullRequestRow } from './taskHistoryRecords.ts';

/** The address of a pull request by its number. */
export const pullRequestUrl = (number: number) => `https://git.northlight.example/trail-finder/pull/${number}`;

const NO_REVIEWS = { approved: 0, changes_requested: 0, commented: 0 };
const PASSED = { total: 6, success: 6, failure: 0, pending: 0 };

/** One in each state. */
export function demoPullRequests(): PullRequestRow[] {
  const pullRequest = (number: number, fields: Partial<PullRequestRow> = {}): PullRequestRow => ({
    url: pullRequestUrl(number),
    state: 'open',
    merged: false,
    mergeable_state: 'clean',
    draft: false,
    reviews: NO_REVIEWS,
    checks: PASSED,
    ...fields,
  });
  return [
    pullRequest(198, { state: 'closed', merged: true, reviews: { ...NO_REVIEWS, approved: 1 } }),
    pullRequest(203, { state: 'closed' }),
    pullRequest(207, { mergeable_state: 'blocked', reviews: { ...NO_REVIEWS, changes_requested: 1, commented: 3 } }),
    pullRequest(209, { mergeable_state: 'dirty' }),
    pullRequest(211, { mergeable_state: 'behind' }), // which the code host refuses to merge
    pullRequest(214, { reviews: { ...NO_REVIEWS, approved: 1, commented: 2 } }),
    pullRequest(216, { mergeable_state: 'blocked', checks: { total: 6, success: 4, failure: 2, pending: 0 } }),
    pullRequest(217, { checks: { total: 6, success: 5, failure: 0, pending: 1 } }),
    pullRequest(219, { draft: true, checks: { total: 0, success: 0, failure: 0, pending: 0 } }),
  ];
}
