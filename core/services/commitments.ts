import { api } from '../api/ApiClient.ts';
import { jsonBody } from '../api/jsonBody.ts';
import { apiPath } from '../lib/apiPath.ts';
import type { ChatMessage } from '../records/chat.ts';
import { type Commitment, commitment } from '../records/planning.ts';
import { answer, list } from '../records/record.ts';

/** What both captures answer; `reused` when somebody has captured the message before. */
const captured = answer<{ readonly reused: boolean }>({ reused: false });

/** Asks the author of a message in a task's chat to confirm it as a promise. */
export function captureCommitmentFromTaskMessage(messageId: ChatMessage['id']) {
  return api.expecting(captured).post(apiPath`commitments/from-task-message/${messageId}`, {}, jsonBody);
}

/** The same in a direct or group chat. */
export function captureCommitmentFromDirectMessage(messageId: ChatMessage['id']) {
  return api.expecting(captured).post(apiPath`commitments/from-direct-message/${messageId}`, {}, jsonBody);
}

/** `dueDate` is ISO 8601 in UTC; without it the suggested date holds. */
export function confirmCommitment(id: Commitment['id'], dueDate?: string) {
  return api.post(apiPath`commitments/${id}/confirm`, dueDate ? { due_date: dueDate } : {}, jsonBody);
}

export function declineCommitment(id: Commitment['id']) {
  return api.post(apiPath`commitments/${id}/decline`, {}, jsonBody);
}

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
