/*
 * Describes the operator records as the sandbox stores them. Rows keep ids where the answers show
 * names or counts, which the log handlers work out on each read.
 */
import type {
  AiUsageSource,
  AssistantLogEntry,
  CrashRecord,
  InboundMailMessage,
  NotificationEvent,
} from '#core/records/operator.ts';

/**
 * The user count is the length of the id list, so it is not stored beside it.
 */
export interface CrashRow extends Omit<CrashRecord, 'user_count' | 'company'> {
  readonly user_ids: readonly number[];
  readonly company_id: number | null;
}

export type AssistantLogRow = Omit<AssistantLogEntry, 'user' | 'company'> & { readonly company_user_id: number };

export interface AiUsageRow {
  readonly id: number;
  readonly company_id: number;
  readonly source: AiUsageSource;
  readonly cost_usd: number;
  readonly created_at: string;
}

/** What the nightly count found in the file storage. */
export interface StorageRow {
  readonly id: number;
  /** Null: nobody knows whose files they are. */
  readonly company_id: number | null;
  readonly project_id: string | null;
  readonly files: number;
  readonly bytes: number;
  readonly measured_at: string;
}

/**
 * The lists themselves are writable: polling replaces the unread mails, and filling up the log
 * replaces the notifications.
 */
export interface OperatorRecords {
  crashes: CrashRow[];
  assistantLog: AssistantLogRow[];
  inboundMails: InboundMailMessage[];
  /** What still lies in the mailbox. */
  unreadMails: InboundMailMessage[];
  aiUsage: AiUsageRow[];
  storage: StorageRow[];
  notificationEvents: NotificationEvent[];
}
