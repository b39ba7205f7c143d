import { api } from '../api/ApiClient.ts';
import { apiPath } from '../lib/apiPath.ts';
import { type PullRequest, pullRequest } from '../records/pullRequest.ts';
import { maybe } from '../records/record.ts';
import type { Task } from '../records/task.ts';

interface PullRequestAnswer {
  /** Whether the server follows pull requests at all. */
  readonly enabled?: boolean;
  readonly has_pr?: boolean;
  /** Whether the address could be read. */
  readonly parsed?: boolean;
  readonly status?: PullRequest | null;
}

/** How the pull request of a task stands. */
export function getPullRequest(taskId: Task['id'], signal?: AbortSignal) {
  return api
    .expecting<PullRequestAnswer>({ status: maybe(pullRequest) })
    .get(apiPath`tasks/${taskId}/pr-status`, {}, signal);
}

export function mergePullRequest(taskId: Task['id']) {
  return api.post(apiPath`tasks/${taskId}/pr-merge`);
}
