import { byKey, list, maybe, neededFlag, neededId, neededNumber, record } from './record.ts';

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
  id: neededId,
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
  id: neededId,
  question: '',
  ok: neededFlag,
  user: '',
  created_at: '',
});

export type AiUsageSource = 'support_bot' | 'importer' | 'runner' | 'worker';

/** A company in a list that operators read. Rows outlive their company. */
export interface ListedCompany {
  readonly company_id?: number | null;
  /** Its name. */
  readonly company?: string | null;
}

/** What the models cost that we pay for. */
export interface AiUsage {
  readonly totals: { readonly cost_usd: number; readonly calls: number };
  readonly companies: readonly (ListedCompany & {
    readonly calls: number;
    /** Dollars by source: an `AiUsageSource`, or one that is newer than this client. */
    readonly by_source: Readonly<Record<string, number>>;
    readonly cost_usd: number;
  })[];
}

export const aiUsage = record<AiUsage>({
  totals: record<AiUsage['totals']>({ cost_usd: 0, calls: 0 }),
  companies: maybe(
    list(record<AiUsage['companies'][number]>({ calls: 0, by_source: byKey(neededNumber), cost_usd: 0 })),
  ),
});

/** What all companies' files take up. */
export interface PlatformStorage {
  /** "bucket" once it was measured. */
  readonly source?: string | null;
  readonly measured_at?: string | null;
  readonly totals: {
    readonly gb: number;
    readonly files: number;
    readonly unattributed_gb: number;
    readonly unattributed_files: number;
  };
  readonly companies: readonly (ListedCompany & { readonly files: number; readonly gb: number })[];
}

export const platformStorage = record<PlatformStorage>({
  totals: record<PlatformStorage['totals']>({ gb: 0, files: 0, unattributed_gb: 0, unattributed_files: 0 }),
  companies: maybe(list(record<PlatformStorage['companies'][number]>({ files: 0, gb: 0 }))),
});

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

export const inboundMailMessage = record<InboundMailMessage>({
  id: neededId,
  status: 'waiting',
  created_at: '',
});

/** One event of the realtime notifications, and whom it reached. */
export interface NotificationEvent {
  readonly id: number;
  readonly created_at: string;
  readonly event_type: string;
  readonly title: string | null;
  readonly triggered_by_name: string | null;
  /** User ids; old entries hold something else, or nothing. */
  readonly users_list?: unknown;
  readonly users_to_notify?: unknown;
  readonly notification_reasons?: readonly {
    readonly user_id: number;
    readonly company_user_id: number;
    readonly name: string;
    readonly reasons: readonly string[];
    readonly notified: boolean;
    readonly muted: boolean;
  }[];
  /** As it was sent. */
  readonly payload?: unknown;
}

type Reason = NonNullable<NotificationEvent['notification_reasons']>[number];

export const notificationEvent = record<NotificationEvent>({
  id: neededId,
  created_at: '',
  event_type: '',
  notification_reasons: maybe(
    list(
      record<Reason>({
        user_id: 0,
        company_user_id: 0,
        name: '',
        reasons: [],
        notified: false,
        muted: false,
      }),
    ),
  ),
});

/** Somebody whom operators looked for. */
export interface FoundUser {
  readonly id: number;
  readonly name: string;
  readonly email: string;
  readonly created_at: string;
}

export const foundUser = record<FoundUser>({ id: neededNumber, name: '', email: '', created_at: '' });
