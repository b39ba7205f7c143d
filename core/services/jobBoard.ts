import { api } from '../api/ApiClient.ts';
import { jsonBody } from '../api/jsonBody.ts';
import { apiPath } from '../lib/apiPath.ts';
import type { Task } from '../records/task.ts';

/** Takes a task on offer. */
export function claimJobListing(taskId: Task['id']) {
  return api.post(apiPath`job-board/listings/${taskId}/claim`, {}, jsonBody);
}

export function unclaimJobListing(taskId: Task['id']) {
  return api.delete(apiPath`job-board/listings/${taskId}/claim`);
}

/** Hides a task on offer from the person who asks. */
export function dismissJobListing(taskId: Task['id']) {
  return api.post(apiPath`job-board/dismissals/${taskId}`, {}, jsonBody);
}

export function undismissJobListing(taskId: Task['id']) {
  return api.delete(apiPath`job-board/dismissals/${taskId}`);
}

/** Company user id to how many claimed tasks the person has not finished. */
export function getClaimLoad() {
  return api.expecting<{ counts: Readonly<Record<string, number>> }>({ counts: {} }).get('job-board/claim-load');
}
