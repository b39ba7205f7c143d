import { api } from '../api/ApiClient.ts';
import { jsonBody } from '../api/jsonBody.ts';
import { longJob } from '../api/longJob.ts';
import { redactText } from '../errors/redact.ts';
import { type AssistantLogEntry, assistantLogEntry, type CrashRecord, crashRecord } from '../records/operator.ts';
import { list, maybe, needed, record } from '../records/record.ts';
import type { ServiceResult } from '../records/result.ts';

export interface AssistantMessage {
  readonly role: 'user' | 'assistant';
  readonly content: string;
  /** The text of a ticket that the assistant proposes. */
  readonly suggest?: string | null;
}

/** What it can't answer it may propose as a ticket, too. */
interface Suggestion {
  readonly suggestTicket?: string;
}

export function askSupport(question: {
  readonly question: string;
  readonly url: string;
  readonly history: readonly AssistantMessage[];
}): Promise<ServiceResult<{ readonly answer: string } & Suggestion, Suggestion>> {
  return api
    .expecting<{ answer: string } & Suggestion>({ answer: needed })
    .post('support/ask', { ...question, url: redactText(question.url) }, jsonBody, longJob());
}

export function reportClientError(report: { readonly error: string; readonly url: string }) {
  return api.post('tasks/support-error', report);
}

export interface AssistantStats {
  readonly total: number;
  readonly today: number;
  readonly errors: number;
  readonly avg_latency_ms?: number;
}

interface AssistantLog {
  readonly logs: readonly AssistantLogEntry[];
  readonly stats?: AssistantStats;
}

export function getSupportLogs({ limit = 100, onlyErrors = false } = {}, signal?: AbortSignal) {
  return api
    .expecting<AssistantLog>({
      logs: maybe(list(assistantLogEntry)),
      stats: maybe(record<AssistantStats>({ total: 0, today: 0, errors: 0 })),
    })
    .get('support/logs', { limit, only_errors: onlyErrors ? '1' : '0' }, signal);
}

export interface CrashStats {
  readonly total: number;
  /** Those without a task. */
  readonly unpromoted: number;
}

interface CrashLog {
  readonly crashes: readonly CrashRecord[];
  readonly stats?: CrashStats;
}

export function getCrashLog({ limit = 100, onlyUnpromoted = false } = {}, signal?: AbortSignal) {
  return api
    .expecting<CrashLog>({
      crashes: maybe(list(crashRecord)),
      stats: maybe(record<CrashStats>({ total: 0, unpromoted: 0 })),
    })
    .get('crash-log', { limit, only_unpromoted: onlyUnpromoted ? '1' : '0' }, signal);
}
