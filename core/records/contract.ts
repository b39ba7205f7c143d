import { amount, day, list, maybe, needed, neededNumber, record } from './record.ts';

export type ContractType = 'hourly' | 'at_cost' | 'retainer' | 'milestone' | 'fixed_price';
export type ContractPeriod = 'monthly' | 'weekly' | 'fixed';

/** Live usage of a contract; hours and money. Weeks begin on Monday. */
export interface ContractUsage {
  readonly hours_used?: number | null;
  readonly amount_used?: number | null;
  readonly hours_this_week?: number | null;
  readonly hours_last_week?: number | null;
  readonly hours_this_month?: number | null;
  readonly hours_last_month?: number | null;
}

/** The billing agreement of a client or of one of its projects. Days are "YYYY-MM-DD". */
export interface Contract extends ContractUsage {
  readonly id: number;
  /** A client's contract holds for its projects too, unless one excludes it. */
  readonly scope: 'client' | 'project';
  readonly client_id: string | null;
  readonly client_name?: string | null;
  readonly client_color?: string | null;
  /** Set on a project's contract alone. */
  readonly project_id: string | null;
  readonly project_name?: string | null;
  readonly project_acronym?: string | null;
  readonly name: string | null;
  readonly type: ContractType;
  /** The price of a milestone or a fixed price, or what a retainer costs each period. */
  readonly amount: number | null;
  /** Dollars an hour. */
  readonly rate: number | null;
  /** On top of the worker's own rate: one of the two. */
  readonly markup_percent: number | null;
  readonly markup_amount: number | null;
  /** Hours in each period. */
  readonly budgeted_hours: number | null;
  readonly budgeted_amount: number | null;
  readonly weekly_hours_limit: number | null;
  readonly period: ContractPeriod | null;
  readonly start_date: string | null;
  readonly end_date: string | null;
  /** The day on which a new rate begins. */
  readonly rate_effective_date: string | null;
  /** Empty or "active" while it runs. */
  readonly status: 'active' | (string & {}) | null;
  readonly is_default: boolean;
  readonly notes: string | null;
  /** The signed contract. */
  readonly attachment_url: string | null;
  readonly attachment_label: string | null;
  readonly target_margin_pct: number | null;
  readonly commission_percent: number | null;
  readonly commission_recipient_type: 'company_user' | 'client' | 'external' | null;
  /** A company user's or a client's. */
  readonly commission_recipient_id: number | string | null;
  readonly commission_recipient_email: string | null;
  readonly commission_recipient_name: string | null;
  readonly offering_id: number | null;
  readonly invoiced_amount: number | null;
  /** Oldest first. */
  readonly rate_history: readonly ContractRate[];
  readonly hours_total: number | null;
  /** "YYYY-MM-DD HH:mm:ss". */
  readonly created_at: string;
  /** Among a project's client contracts: taken out of the project. */
  readonly excluded?: boolean;
}

/** What a contract cost from one day to another. */
export interface ContractRate {
  readonly id: number;
  /** How it was charged then, where that has changed between hourly and retainer; else the contract's own. */
  readonly type?: ContractType | null;
  /** For how long a retainer's fee was then; without one as the contract says. */
  readonly period?: ContractPeriod | null;
  readonly rate: number | null;
  readonly amount: number | null;
  readonly start_date: string | null;
  readonly end_date: string | null;
  readonly hours_used: number;
}

const contractRate = record<ContractRate>({
  id: neededNumber,
  rate: amount,
  amount,
  start_date: day,
  end_date: day,
  hours_used: 0,
});

/** Usage comes along where somebody asked for it. */
export const contractUsage = record<ContractUsage>({
  hours_used: maybe(amount),
  amount_used: maybe(amount),
  hours_this_week: maybe(amount),
  hours_last_week: maybe(amount),
  hours_this_month: maybe(amount),
  hours_last_month: maybe(amount),
});

export const contract = record<Contract>(
  {
    ...contractUsage.fields,
    id: neededNumber,
    scope: 'client',
    type: needed,
    amount,
    rate: amount,
    markup_percent: amount,
    markup_amount: amount,
    budgeted_hours: amount,
    budgeted_amount: amount,
    weekly_hours_limit: amount,
    start_date: day,
    end_date: day,
    rate_effective_date: day,
    is_default: false,
    target_margin_pct: amount,
    commission_percent: amount,
    invoiced_amount: amount,
    rate_history: list(contractRate),
    hours_total: amount,
    created_at: '',
  },
  ({ project_id }) => ({ scope: project_id ? 'project' : 'client' }),
);

/** A reusable set of contract terms. */
export interface Offering {
  readonly id: number;
  readonly name: string;
  readonly short_code: string | null;
  readonly description: string | null;
  readonly type: ContractType;
  readonly rate: number | null;
  readonly amount: number | null;
  readonly budgeted_hours: number | null;
  readonly budgeted_amount: number | null;
  /** Retainers alone have one. */
  readonly period: ContractPeriod | null;
  readonly status: 'active' | 'archived';
}

export const offering = record<Offering>({
  id: neededNumber,
  name: '',
  type: needed,
  rate: amount,
  amount,
  budgeted_hours: amount,
  budgeted_amount: amount,
  status: 'active',
});
