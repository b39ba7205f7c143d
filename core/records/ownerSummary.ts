import type { Client } from './client.ts';

/** What waits for a company's owner, over all clients. */
export interface OwnerSummary {
  readonly sections: {
    readonly since_last_login: {
      readonly has_activity: boolean;
      readonly totals: Readonly<Record<'new_comments' | 'status_changes' | 'payments' | 'invoices', number>>;
    };
    readonly start_here: readonly SummaryEntry[];
    readonly blocked: readonly SummaryEntry[];
    readonly priority: readonly SummaryEntry[];
    readonly waiting_on_me: readonly {
      readonly task: SummaryTask;
      readonly days_waiting?: number;
      /** What the person waits for. */
      readonly note?: string;
    }[];
    readonly in_review: readonly SummaryTask[];
    readonly client_attention: readonly ClientAttention[];
    readonly past_due: readonly {
      readonly client: SummaryClient;
      /** Dollars. */
      readonly total_owed: number;
      /** Days since the oldest of the invoices was due. */
      readonly oldest_days: number;
    }[];
  };
  /** They count all, of which the sections may hold only the first. */
  readonly totals: {
    readonly start_here: number;
    readonly priority: number;
    readonly client_attention: number;
    readonly past_due: number;
    /** Dollars. */
    readonly past_due_amount: number;
  };
  readonly computed_at: string;
}

export interface SummaryTask {
  readonly id: string;
  readonly title: string;
  /** As it is shown, usually with the client's name. */
  readonly project: string;
}

interface SummaryEntry {
  readonly task: SummaryTask;
  /** Why the task is listed, the strongest reason first. */
  readonly signals: readonly string[];
}

type SummaryClient = Pick<Client, 'id' | 'name'>;

/** A client for whom less is done than before. */
export interface ClientAttention {
  readonly client: SummaryClient;
  /** By how many per cent the work fell. */
  readonly drop_pct?: number;
  readonly tone: 'at_risk' | 'watch' | 'healthy' | (string & {});
  readonly signals: readonly string[];
}
