import { api } from '../api/ApiClient.ts';
import { jsonBody } from '../api/jsonBody.ts';
import { apiPath } from '../lib/apiPath.ts';
import type { ChatMessage } from '../records/chat.ts';
import { type Commitment, commitment } from '../records/planning.ts';
import { answer, list, needed, record } from '../records/record.ts';
import type { Task } from '../records/task.ts';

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

/** The link fields repeat the first link of each kind in the description. */
export type CommitmentFields = Pick<
  Commitment,
  'description' | 'made_to_company_user_id' | 'project_id' | 'client_id' | 'task_id' | 'due_date'
>;

const stored = answer<{ readonly commitment: Commitment }>({ commitment });

export function createCommitment(fields: Pick<Commitment, 'description'> & Partial<CommitmentFields>) {
  return api.expecting(stored).post('commitments', fields, jsonBody);
}

export function updateCommitment(
  id: Commitment['id'],
  changes: Partial<CommitmentFields & Pick<Commitment, 'status'>>,
) {
  return api.expecting(stored).put(apiPath`commitments/${id}`, changes, jsonBody);
}

export function deleteCommitment(id: Commitment['id']) {
  return api.delete(apiPath`commitments/${id}`);
}

export interface CommitmentProgress {
  readonly note: string;
  readonly next_step: string;
  /** "YYYY-MM-DD". */
  readonly next_date: string | null;
}

/** Notes what was done for a promise that goes on another day. */
export function addCommitmentProgress(id: Commitment['id'], progress: CommitmentProgress) {
  return api.expecting(stored).post(apiPath`commitments/${id}/progress`, progress, jsonBody);
}

/** Makes a task of it. */
export function promoteCommitment(id: Commitment['id'], body: object = {}) {
  return api
    .expecting<{ readonly task: Pick<Task, 'id'> }>({ task: record<Pick<Task, 'id'>>({ id: needed }) })
    .post(apiPath`commitments/${id}/promote`, body, jsonBody);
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
