import { api } from '../api/ApiClient.ts';
import { jsonBody } from '../api/jsonBody.ts';
import { redactText } from '../errors/redact.ts';
import type { AssistantLogEntry, CrashRecord } from '../records/operator.ts';
import type { ServiceResult } from '../records/result.ts';

export interface AssistantMessage {
  readonly role: 'user' | 'assistant';
  readonly content: string;
}

export function askSupport(question: {
  readonly question: string;
  readonly url: string;
  readonly history: readonly AssistantMessage[];
}): Promise<ServiceResult<{ answer: string; suggestTicket?: boolean }>> {
  return api.post('support/ask', { ...question, url: redactText(question.url) }, jsonBody);
}

export function reportClientError(report: { readonly error: string; readonly url: string }): Promise<ServiceResult> {
  return api.post('tasks/support-error', report);
}

export function getSupportLogs({ limit = 100, onlyErrors = false } = {}): Promise<
  ServiceResult<{
    logs: readonly AssistantLogEntry[];
    stats: {
      readonly total: number;
      readonly today: number;
      readonly errors: number;
      readonly avg_latency_ms?: number;
    };
  }>
> {
  return api.get('support/logs', { limit, only_errors: onlyErrors ? '1' : '0' });
}

export function getCrashLog({ limit = 100, onlyUnpromoted = false } = {}): Promise<
  ServiceResult<{
    crashes: readonly CrashRecord[];
    stats: { readonly total: number; readonly unpromoted: number };
  }>
> {
  return api.get('crash-log', { limit, only_unpromoted: onlyUnpromoted ? '1' : '0' });
}
