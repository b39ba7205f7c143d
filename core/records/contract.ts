export type ContractType = 'hourly' | 'at_cost' | 'retainer' | 'milestone' | 'fixed_price';

/** Live usage of a contract; hours and money. */
export interface ContractUsage {
  readonly hours_used?: number | null;
  readonly amount_used?: number | null;
  readonly hours_this_week?: number | null;
  readonly hours_last_week?: number | null;
  readonly hours_this_month?: number | null;
  readonly hours_last_month?: number | null;
}

/** The billing agreement of a client or of one of its projects. */
export interface Contract extends ContractUsage {
  readonly id: number;
  readonly scope: 'client' | 'project';
  readonly client_id: string | null;
  readonly project_id: string | null;
  readonly name: string;
  readonly type: ContractType;
  readonly amount: number | null;
  readonly rate: number | null;
  readonly markup_percent: number | null;
  readonly markup_amount: number | null;
  readonly budgeted_hours: number | null;
  readonly budgeted_amount: number | null;
  readonly weekly_hours_limit: number | null;
  readonly period: 'monthly' | 'weekly' | 'fixed';
  /** Days as "YYYY-MM-DD". */
  readonly start_date: string | null;
  readonly end_date: string | null;
  readonly rate_effective_date: string | null;
  readonly status: string;
  readonly is_default: boolean;
  readonly notes: string | null;
  readonly attachment_url: string | null;
  readonly attachment_label: string | null;
  readonly target_margin_pct: number | null;
  readonly commission_percent: number | null;
  readonly commission_recipient_type: string | null;
  readonly commission_recipient_id: number | null;
  readonly commission_recipient_email: string | null;
  readonly commission_recipient_name: string | null;
  readonly offering_id: number | null;
  readonly invoiced_amount: number;
  readonly rate_history: readonly ContractRate[];
  readonly hours_total: number;
  /** Among a project's client contracts: taken out of the project. */
  readonly excluded?: boolean;
}

export interface ContractRate {
  readonly id: number;
  readonly rate: number | null;
  readonly amount: number | null;
  readonly start_date: string;
  readonly end_date: string | null;
  readonly hours_used: number;
}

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
  readonly period: Contract['period'];
  readonly status: 'active' | 'archived';
}
