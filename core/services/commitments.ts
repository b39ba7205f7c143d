import { api } from '../api/ApiClient.ts';
import type { Commitment } from '../records/planning.ts';

/** The person's promises: the open ones, or those that were kept or missed. */
export function listCommitments(status: 'open' | 'resolved' = 'open', page = 1, signal?: AbortSignal) {
  return api.get<{
    commitments: Commitment[];
    stats: { readonly done: number; readonly missed: number; readonly total: number };
    /** Open and due today or earlier. */
    due_today_count?: number;
    current_page: number;
    last_page: number;
  }>('commitments', { status, page }, signal);
}
