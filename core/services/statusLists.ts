import { AnswerCache } from '../api/AnswerCache.ts';
import { api } from '../api/ApiClient.ts';
import { jsonBody } from '../api/jsonBody.ts';
import { answer, list } from '../records/record.ts';
import type { ServiceResult } from '../records/result.ts';
import { type StatusRow, statusRow } from '../records/task.ts';

export interface StatusLists {
  readonly statuses: readonly StatusRow[];
}
export const statusLists = answer<StatusLists>({ statuses: list(statusRow) });

const cache = new AnswerCache<StatusLists>(120_000);

/** The company's own task statuses, in its order. Asked for by many screens at once; kept for two minutes. */
export function getStatusLists(
  options: { readonly force?: boolean; readonly signal?: AbortSignal } = {},
): Promise<ServiceResult<StatusLists>> {
  return cache.get((signal) => api.expecting(statusLists).get('status-list', {}, signal), options);
}

/** Takes a list that came with another answer. */
export function seedStatusListsCache(answer: ServiceResult<StatusLists>): void {
  cache.seed(answer);
}

/** Saves the whole list; each row's `order` is its place in it. */
export async function updateAllStatuses(rows: readonly StatusRow[]): Promise<ServiceResult<StatusLists>> {
  const saved = await api.expecting(statusLists).put('status-list/update/all', rows, jsonBody);
  cache.drop();
  return saved;
}
