import { api } from '../api/ApiClient.ts';
import { jsonBody } from '../api/jsonBody.ts';
import { apiPath } from '../lib/apiPath.ts';
import { exactAmounts } from '../lib/exactAmounts.ts';
import type { ServiceResult } from '../records/result.ts';
import type { Timer, TimerHistoryEntry } from '../records/timer.ts';
import type { EditedTimer, ImportedTimer, NewTimer } from '../records/timerForm.ts';

/** A changed timer, and the others that the server changed with it. */
type ChangedTimers = { timer: Timer; timers?: Timer[] };

/** What a timer starts on: a task, or nothing yet. */
export type TimerStart =
  | { readonly project_id: string | null; readonly task_id: string; readonly notes?: string }
  | { readonly task_id: string; readonly is_billable: 1 }
  | {
      readonly client_id: '';
      readonly project_id: '';
      readonly report_at: '';
      readonly task_id: '';
      readonly is_billable: 1;
    };

const BUMPED_SECONDS = 600;
/** A whole spreadsheet is one request; given up too early, it would be imported twice. */
const IMPORT_LIMIT_MS = 300_000;

/** Timers of the person and of those whose time the person may see; of one day when `date` is given. */
export function getTimers(params: { readonly date?: string; readonly timezone?: string } = {}) {
  return api
    .get<{ timers: Timer[]; other_timers: Timer[]; next_day_timers?: Timer[] }>('timers', params)
    .then(exactAmounts);
}

/** The timers of a day and of the six before it. */
export function getSevenDaySummary(date: string) {
  return api
    .get<{
      last_seven_days_timers: {
        readonly date: string;
        readonly isToday: boolean;
        readonly timers: readonly Timer[];
      }[];
    }>('timers/seven-day-summary', { date })
    .then(exactAmounts);
}

export function startProjectTimer(start: TimerStart) {
  return api
    .postWithErrorHandling<ChangedTimers>('timer/start-project-timer', start, jsonBody, {
      customMessage: 'Failed to start timer. Please try again.',
    })
    .then(exactAmounts);
}

export function getTimer(id: number) {
  return api.get<Timer>(apiPath`timer/${id}`).then(exactAmounts);
}

/** Records work that is done already. */
export function saveTimerAjax(timer: NewTimer) {
  return api.post<{ timer: Timer }>('timer/save/ajax', timer, jsonBody).then(exactAmounts);
}

export async function saveTimer(timer: EditedTimer): Promise<ServiceResult<ChangedTimers>> {
  const answer = await api
    .post<ChangedTimers & { status?: 'error' }>(apiPath`timer/save/${timer.id}`, timer, jsonBody)
    .then(exactAmounts);
  // Some refusals come with the HTTP status of a success.
  return answer.success && answer.status === 'error' ? { ...answer, success: false } : answer;
}

/** Makes a short timer count for ten minutes. */
export function bumpTimerDuration(id: number) {
  return api
    .patch<{ timers: Timer }>(apiPath`timers/${id}`, { attribute: 'duration', value: BUMPED_SECONDS }, jsonBody)
    .then(exactAmounts);
}

export function stopTimer(timer: Timer) {
  return api
    .postWithErrorHandling<ChangedTimers>(apiPath`timer/stop/${timer.id}`, timer, jsonBody, {
      customMessage: 'Failed to stop timer. Please try again.',
    })
    .then(exactAmounts);
}

export function restartTimer(timer: Timer) {
  return api
    .postWithErrorHandling<ChangedTimers>(apiPath`timer/restart/${timer.id}`, timer, jsonBody, {
      customMessage: 'Failed to resume timer. Please try again.',
    })
    .then(exactAmounts);
}

export function deleteTimer(id: number) {
  return api.deleteWithErrorHandling(apiPath`timers/${id}`, {}, jsonBody, {
    customMessage: 'Failed to delete timer. Please try again.',
  });
}

/** Whether a timer may be deleted, and how many invoiced or reviewed ones that hang on it forbid it. */
export function checkTimerDelete(id: number) {
  return api.get<{ can_delete: boolean; protected_count: number }>(apiPath`timer/${id}/check-delete`);
}

export function getTimerHistory(id: number) {
  return api.get<{ history: TimerHistoryEntry[] }>(apiPath`timer/${id}/history`);
}

export function bulkImportTimers(timers: readonly ImportedTimer[]) {
  return api.post<{
    created_count: number;
    error_count: number;
    errors: { readonly row: number; readonly message: string }[];
  }>('timer/bulk-import', { timers }, jsonBody, AbortSignal.timeout(IMPORT_LIMIT_MS));
}
