/*
 * Tells the state of the pull request that a task names, and merges it in the records alone. Both
 * routes find the task first, then check the company, then look up the state through stateOf. A
 * pull request without a row counts as open and ready, and gets a row of its own once it is
 * merged.
 */
import { type Call, Refusal, type Routes } from '../../call.ts';
import { AGENCY } from '../../demoIds.ts';
import { change } from '../../rows.ts';
import type { PullRequestRow } from './taskHistoryRecords.ts';
import { findTask } from './tasks.ts';

/** Whoever names the address of a pull request reaches it, so only the company whose code it is may ask. */
const isConnected = ({ me }: Pick<Call, 'me'>) => me.company_id === AGENCY;

/** As the code host would tell of them. */
export const pullRequests: Routes = {
  'GET tasks/<id>/pr-status': {
    for: 'signed-in',
    answer(call) {
      const { pr } = findTask(call.path.id, call);
      if (!isConnected(call)) return { enabled: false };
      const { url: _url, ...status } = stateOf(pr, call.records.pullRequests);
      // The status is filled in even when the task has no pull request, so `has_pr` tells the two
      // apart. `parsed` asks for a number after "/pull/", as in "/pull/12".
      return { enabled: true, has_pr: pr !== null, parsed: /\/pull\/\d+/.test(pr ?? ''), status };
    },
  },

  'POST tasks/<id>/pr-merge': {
    for: 'owners',
    answer(call) {
      const { records } = call;
      const { pr } = findTask(call.path.id, call);
      if (!isConnected(call)) throw new Refusal(403, 'Your company is not connected with the code host.');
      if (!pr) throw new Refusal(422, 'This task has no pull request.');
      const row = stateOf(pr, records.pullRequests);
      const { state, merged, draft, mergeable_state, checks } = row;
      // This must come before the check of the state: a merged row is closed too, and merging it
      // again should succeed without a change.
      if (merged) return {};
      if (state !== 'open') throw new Refusal(409, 'This pull request is closed.');
      if (draft) throw new Refusal(409, 'This pull request is a draft.');
      if (mergeable_state === 'behind') throw new Refusal(409, 'The branch is behind its base. Update it first.');
      // Checks that failed or still run block the merge even where the state is "clean".
      if (mergeable_state !== 'clean' || checks.failure > 0 || checks.pending > 0) {
        throw new Refusal(409, 'This pull request cannot be merged yet.');
      }
      const fields: Partial<PullRequestRow> = { state: 'closed', merged: true };
      // A state that stateOf made up is not among the rows, so it is added. The next lookup by its
      // address then finds it merged.
      if (records.pullRequests.includes(row)) change(records.pullRequests, row, fields);
      else records.pullRequests.push({ ...row, ...fields });
      return {};
    },
  },
};

/** One that was opened just now has neither checks nor reviews. */
function stateOf(pr: string | null, rows: readonly PullRequestRow[]): PullRequestRow {
  return (
    rows.find((row) => row.url === pr) ?? {
      url: pr ?? '',
      state: 'open',
      merged: false,
      mergeable_state: 'clean',
      draft: false,
      reviews: { approved: 0, changes_requested: 0, commented: 0 },
      checks: { total: 0, success: 0, failure: 0, pending: 0 },
    }
  );
}
