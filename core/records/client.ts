import { amount, maybe, needed, neededNumber, record, wholeList } from './record.ts';

/** How a client stands with the company. The last two count as inactive. */
export type ClientStatus = 'lead' | 'new' | 'active' | 'nurturing' | 'churn-risk' | 'dormant' | 'inactive' | 'archived';

/** Where a client stands on the pipeline board, apart from its status. */
export type PipelineStage = 'new' | 'established' | 'in_decline' | 'inactive_ended';

export interface Client {
  readonly id: string;
  /** The client's own company, when it has one. */
  readonly client_company_id: number | null;
  readonly name: string;
  readonly legal_name: string | null;
  readonly representative_name: string | null;
  readonly email: string | null;
  readonly accounting_email: string | null;
  readonly phone: string | null;
  readonly url: string | null;
  readonly address1: string | null;
  readonly address2: string | null;
  readonly city: string | null;
  readonly state: string | null;
  readonly zip: string | null;
  readonly country: string | null;
  readonly tax_id: string | null;
  /** A CSS colour name or a hex value. */
  readonly color: string | null;
  readonly source: string | null;
  readonly status: ClientStatus;
  readonly pipeline_stage: PipelineStage;
  readonly default_client_rate: number | null;
  /** The client that gets the invoices, when it is another one. */
  readonly billable_client_id: string | null;
  /** Set for a client that belongs to another one; only such a client can bill elsewhere. */
  readonly parent_client_id: string | null;
  readonly invoice_notes: string | null;
  readonly email_on_invoice_paid: boolean;
  readonly watch_emails: readonly string[];
  readonly watch_domains: readonly string[];
  readonly users: readonly ClientUser[];
}

/** A person linked to a client: its guest, or a member with a rate of their own for it. */
export interface ClientUser {
  readonly id: number;
  readonly fullname: string;
  readonly name: string;
  readonly color: string | null;
  readonly image_url: string | null;
  readonly status: 'active' | 'inactive';
  readonly company_id: number;
  readonly default_user_rate: number | null;
  readonly pivot: { readonly id: number; readonly default_user_rate: number | null };
}

export const clientUser = record<ClientUser>({
  id: neededNumber,
  fullname: '',
  name: '',
  status: 'active',
  company_id: 0,
  default_user_rate: maybe(amount),
  pivot: record<ClientUser['pivot']>({ id: 0, default_user_rate: maybe(amount) }),
});

export const client = record<Client>({
  id: needed,
  name: '',
  status: 'active',
  pipeline_stage: 'new',
  client_company_id: maybe(neededNumber),
  default_client_rate: maybe(amount),
  email_on_invoice_paid: false,
  watch_emails: [],
  watch_domains: [],
  users: wholeList(clientUser),
});

/** Open work and money of a client. */
export interface ClientSnapshot {
  readonly active_tasks: number;
  readonly overdue_tasks: number;
  readonly past_due_amount: number | null;
  readonly past_due_count: number;
  readonly past_due_oldest_days: number | null;
  readonly unpaid_amount: number | null;
  readonly unpaid_count: number;
  readonly last_activity_at: string | null;
  readonly days_since_activity: number | null;
}

export const clientSnapshot = record<ClientSnapshot>({
  active_tasks: 0,
  overdue_tasks: 0,
  past_due_amount: amount,
  past_due_count: 0,
  unpaid_amount: amount,
  unpaid_count: 0,
});

/** Whether a client can take over the company that is kept for it. */
export interface ClaimOffer {
  readonly state: 'no_company' | 'taken' | 'available' | 'invited';
  readonly invite: { readonly email: string; readonly expires_at: string | null } | null;
}

export const claimOffer = record<ClaimOffer>({ state: needed });

/** What the link of such an offer leads to. */
export interface Claim {
  readonly company_name: string;
  readonly inviter_name: string;
  readonly email: string;
}

export const claim = record<Claim>({ company_name: needed, inviter_name: '', email: '' });
