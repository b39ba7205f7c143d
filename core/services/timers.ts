import { api } from '../api/ApiClient.ts';
import { jsonBody } from '../api/jsonBody.ts';
import { longJob } from '../api/longJob.ts';
import type { ErrorHandling } from '../api/Requests.ts';
import { apiPath } from '../lib/apiPath.ts';
import type { Amount } from '../records/amount.ts';
import type { InvoiceNumber } from '../records/invoice.ts';
import { answer, list, maybe, needed, neededFlag, neededNumber, record } from '../records/record.ts';
import type { Task } from '../records/task.ts';
import { type Timer, timer, timerHistoryEntry } from '../records/timer.ts';
import { NOT_STOPPED } from '../timers/failureWords.ts';

/** What people fill in about a timer. An empty text means none; rates may be texts as typed. */
export interface TimerForm extends Pick<
  Timer,
  | 'client_id'
  | 'project_id'
  | 'task_id'
  | 'duration'
  | 'invoice_duration'
  | 'notes'
  | 'invoice_notes'
  | 'admin_notes'
  | 'is_billable'
  | 'report_at'
  | 'invoiced_at'
> {
  readonly company_user_id: Timer['company_user_id'] | '';
  readonly user_id: Timer['user_id'] | '';
  readonly invoice_id?: InvoiceNumber | '' | null;
  readonly user_rate?: Amount | null;
  readonly client_rate?: Amount | null;
  /** Raises the agreed total of the invoice that the timer is put on by this. */
  readonly raise_total?: boolean;
  /** These two say which tasks the form offered. */
  readonly not_assigned_to_me?: boolean;
  readonly completed_closed?: boolean;
}

export interface NewTimer extends TimerForm {
  readonly client_name?: string | null;
  readonly reviewed_at: '';
}

/** The whole timer, with what was changed on it. */
export type EditedTimer = Omit<Timer, keyof TimerForm | 'contract_id'> &
  TimerForm & { readonly contract_id: Timer['contract_id'] | '' };

/** One row of a spreadsheet of worked time. */
export type ImportedTimer = Pick<
  Timer,
  | 'company_user_id'
  | 'report_at'
  | 'project_id'
  | 'client_id'
  | 'task_id'
  | 'duration'
  | 'notes'
  | 'is_billable'
  | 'client_rate'
  | 'user_rate'
>;

/** A changed timer, and the others that changed with it: nobody works on two things at once. */
export interface ChangedTimers {
  readonly timer: Timer;
  readonly timers?: readonly Timer[];
  /** Those of the person's other companies. */
  readonly ended_elsewhere?: readonly EndedElsewhere[];
}
interface EndedElsewhere extends Pick<Timer, 'report_at' | 'duration'> {
  readonly company_name: string;
}
const changedTimers = answer<ChangedTimers>({
  timer,
  timers: maybe(list(timer)),
  ended_elsewhere: maybe(
    list(record<EndedElsewhere>({ company_name: needed, report_at: needed, duration: neededNumber })),
  ),
});

/** What a timer starts on: a task, else a project or client, or nothing yet. */
export type TimerStart =
  | { readonly project_id: Timer['project_id']; readonly task_id: Task['id']; readonly notes?: string }
  | { readonly task_id: Task['id']; readonly is_billable: 0 | 1 }
  | {
      readonly client_id: string;
      readonly project_id: string;
      readonly report_at: '';
      readonly task_id: '';
      readonly is_billable: 0 | 1;
    };

const BUMPED_SECONDS = 600;

/** Timers of the person and of those whose time the person may see; of one day when `date` is given. */
export function getTimers(params: { readonly date?: string; readonly timezone?: string } = {}, signal?: AbortSignal) {
  return api
    .expecting({ timers: list(timer), other_timers: list(timer), next_day_timers: maybe(list(timer)) })
    .get('timers', params, signal);
}

/** The timers of a day and of the six before it. */
export function getSevenDaySummary(date: string, signal?: AbortSignal) {
  interface Day {
    readonly date: string;
    readonly isToday: boolean;
    readonly timers: readonly Timer[];
  }
  return api
    .expecting({ last_seven_days_timers: list(record<Day>({ date: needed, isToday: false, timers: list(timer) })) })
    .get('timers/seven-day-summary', { date }, signal);
}

/** Its caller tells of a failure: the timer may run all the same. */
export function startProjectTimer(start: TimerStart) {
  return api
    .expecting(changedTimers)
    .postWithErrorHandling('timer/start-project-timer', start, jsonBody, { noAutoError: true });
}

export function getTimer(id: Timer['id'], signal?: AbortSignal) {
  return api.expecting(timer).get(apiPath`timer/${id}`, {}, signal);
}

/** Records work that is done already. */
export function saveTimerAjax(added: NewTimer) {
  return api.expecting({ timer }).post('timer/save/ajax', added, jsonBody);
}

export function saveTimer(edited: EditedTimer) {
  return api.expecting(changedTimers).post(apiPath`timer/save/${edited.id}`, edited, jsonBody);
}

/** Makes a short timer count for ten minutes. */
export function bumpTimerDuration(id: Timer['id']) {
  return api
    .expecting({ timers: timer })
    .patch(apiPath`timers/${id}`, { attribute: 'duration', value: BUMPED_SECONDS }, jsonBody);
}

export function stopTimer(edited: EditedTimer, handling?: Pick<ErrorHandling, 'noAutoError'>) {
  return api.expecting(changedTimers).postWithErrorHandling(apiPath`timer/stop/${edited.id}`, edited, jsonBody, {
    customMessage: NOT_STOPPED,
    ...handling,
  });
}

/** Its caller tells of a failure, as for a start. */
export function restartTimer(edited: EditedTimer) {
  return api
    .expecting(changedTimers)
    .postWithErrorHandling(apiPath`timer/restart/${edited.id}`, edited, jsonBody, { noAutoError: true });
}

export function deleteTimer(id: Timer['id']) {
  return api.delete(apiPath`timers/${id}`, {}, jsonBody);
}

/** Whether a timer may be deleted, and how many invoiced or reviewed ones that hang on it forbid it. */
export function checkTimerDelete(id: Timer['id']) {
  return api
    .expecting<{ can_delete: boolean; protected_count: number }>({ can_delete: neededFlag, protected_count: 0 })
    .get(apiPath`timer/${id}/check-delete`);
}

export function getTimerHistory(id: Timer['id'], signal?: AbortSignal) {
  return api.expecting({ history: list(timerHistoryEntry) }).get(apiPath`timer/${id}/history`, {}, signal);
}

export interface TimerImport {
  readonly created_count: number;
  readonly error_count: number;
  readonly errors?: readonly { readonly row: number; readonly message: string }[];
}

/** A whole spreadsheet at once: given up too early, it would be imported twice. */
export function bulkImportTimers(timers: readonly ImportedTimer[]) {
  return api
    .expecting<TimerImport>({ created_count: neededNumber, error_count: 0 })
    .post('timer/bulk-import', { timers }, jsonBody, longJob());
}
