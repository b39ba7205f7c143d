import { api } from '../api/ApiClient.ts';
import { type Commitment, commitment } from '../records/planning.ts';
import { list } from '../records/record.ts';

/** The person's promises: the open ones, or those that were kept or missed. */
export function listCommitments(status: 'open' | 'resolved' = 'open', page = 1, signal?: AbortSignal) {
  return api
    .expecting<{
      readonly commitments: readonly Commitment[];
      readonly stats: { readonly done: number; readonly missed: number; readonly total: number };
      /** Open and due today or earlier. */
      readonly due_today_count?: number;
      readonly current_page: number;
      readonly last_page: number;
    }>({
      commitments: list(commitment),
      stats: { done: 0, missed: 0, total: 0 },
      current_page: page,
      last_page: page,
    })
    .get('commitments', { status, page }, signal);
}
