import type { Client } from './client.ts';
import type { InvoiceNumber } from './invoice.ts';
import { amount, answer, list, maybe, needed, neededId, record } from './record.ts';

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
    readonly waiting_on_me: readonly WaitingTask[];
    readonly in_review: readonly SummaryTask[];
    readonly client_attention: readonly ClientAttention[];
    readonly past_due: readonly Debt[];
  };
  /** They count all, of which the sections may hold only the first. */
  readonly totals: {
    readonly start_here: number;
    readonly priority: number;
    readonly client_attention: number;
    readonly past_due: number;
    /** Dollars. */
    readonly past_due_amount: number | null;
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

/** A task on which somebody waits for the person. */
interface WaitingTask {
  readonly task: SummaryTask;
  readonly days_waiting?: number;
  /** What the person waits for. */
  readonly note?: string;
}

/** What a client should have paid by now. */
interface Debt {
  readonly client: SummaryClient;
  /** Dollars. */
  readonly total_owed: number | null;
  /** Dollars that the client has paid, and that no invoice which counts got yet. */
  readonly unapplied?: number | null;
  /** Days since the oldest of the invoices was due. */
  readonly oldest_days: number;
}

type SummaryClient = Pick<Client, 'id' | 'name'>;

/** A client for whom less is done than before. */
export interface ClientAttention {
  readonly client: SummaryClient;
  /** By how many per cent the work fell. */
  readonly drop_pct?: number | null;
  readonly tone: 'at_risk' | 'watch' | 'healthy' | (string & {});
  readonly signals: readonly string[];
}

const task = record<SummaryTask>({ id: needed, title: '', project: '' });
const entries = list(record<SummaryEntry>({ task, signals: [] }));
const client = record<SummaryClient>({ id: needed, name: '' });

/** Without one of its sections, a card would say that nothing is there. */
export const ownerSummary = answer<OwnerSummary>({
  sections: answer<OwnerSummary['sections']>({
    since_last_login: record<OwnerSummary['sections']['since_last_login']>({
      has_activity: false,
      totals: { new_comments: 0, status_changes: 0, payments: 0, invoices: 0 },
    }),
    start_here: entries,
    blocked: entries,
    priority: entries,
    waiting_on_me: list(record<WaitingTask>({ task })),
    in_review: list(task),
    client_attention: list(record<ClientAttention>({ client, drop_pct: maybe(amount), tone: '', signals: [] })),
    past_due: list(record<Debt>({ client, total_owed: amount, unapplied: maybe(amount), oldest_days: 0 })),
  }),
  totals: record<OwnerSummary['totals']>({
    start_here: 0,
    priority: 0,
    client_attention: 0,
    past_due: 0,
    past_due_amount: amount,
  }),
  computed_at: '',
});

/** The invoices whose date has passed, by client. */
export interface HomeSummary {
  readonly cards: { readonly overdue_invoices: { readonly rows: readonly OverdueClient[] } };
}

interface OverdueClient {
  readonly client: SummaryClient | null;
  readonly invoices: readonly OverdueInvoice[];
}

export interface OverdueInvoice {
  readonly invoice_id: InvoiceNumber;
  /** Dollars. */
  readonly total: number | null;
}

export const homeSummary = answer<HomeSummary>({
  cards: answer<HomeSummary['cards']>({
    overdue_invoices: answer<HomeSummary['cards']['overdue_invoices']>({
      rows: list(
        record<OverdueClient>({
          client: maybe(client),
          invoices: list(record<OverdueInvoice>({ invoice_id: neededId, total: amount })),
        }),
      ),
    }),
  }),
});
