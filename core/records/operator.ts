import { neededFlag, neededNumber, record } from './record.ts';

/** Reports of the same crash, counted together. */
export interface CrashRecord {
  readonly id: number;
  readonly title: string;
  readonly report_count: number;
  readonly user_count: number;
  readonly company: string | null;
  readonly first_seen_at: string;
  readonly last_seen_at: string;
  readonly sample_url: string | null;
  readonly sample_error: string | null;
  /** The task that it was turned into. */
  readonly task_id: string | null;
}

export const crashRecord = record<CrashRecord>({
  id: neededNumber,
  title: '',
  report_count: 0,
  user_count: 0,
  first_seen_at: '',
  last_seen_at: '',
});

/** One question to the help assistant. */
export interface AssistantLogEntry {
  readonly id: number;
  readonly question: string;
  readonly ok: boolean;
  readonly answer: string | null;
  readonly error: string | null;
  readonly user: string;
  readonly company: string | null;
  readonly created_at: string;
  readonly latency_ms: number | null;
  readonly url: string | null;
}

export const assistantLogEntry = record<AssistantLogEntry>({
  id: neededNumber,
  question: '',
  ok: neededFlag,
  user: '',
  created_at: '',
});

export type AiUsageSource = 'support_bot' | 'importer' | 'runner' | 'worker';

/** What the server did with an e-mail that it received. */
export interface InboundMailMessage {
  readonly id: number;
  readonly status: 'attached' | 'rejected' | 'waiting';
  readonly dismissed_at: string | null;
  readonly subject: string | null;
  readonly from_address: string | null;
  readonly created_at: string;
  /** Why it was not placed. */
  readonly reason: string | null;
  readonly delivered_to: string | null;
  readonly body: string | null;
  /** The message that it became. */
  readonly task_message_id: string | null;
}

/** One event of the realtime notifications, and whom it reached. */
export interface NotificationEvent {
  readonly id: number;
  readonly created_at: string;
  readonly event_type: string;
  readonly title: string | null;
  readonly triggered_by_name: string | null;
  /** User ids. */
  readonly users_list: readonly number[];
  readonly users_to_notify: readonly number[];
  readonly notification_reasons?: readonly {
    readonly user_id: number;
    readonly company_user_id: number;
    readonly name: string;
    readonly reasons: readonly string[];
    readonly notified: boolean;
    readonly muted: boolean;
  }[];
  readonly payload: Readonly<Record<string, unknown>>;
}
