import type { Contract, Offering } from '#core/records/contract.ts';

/** What a contract costs from a day on, until the next one begins. */
export interface ContractRateRow {
  readonly id: number;
  readonly rate: number | null;
  readonly amount: number | null;
  readonly start_date: string;
  /** Each has its own where they differ; else all are charged as the contract's type says. */
  readonly type?: 'hourly' | 'retainer';
  /** How often a retainer's fee was due then, where that isn't as the contract says by now. */
  readonly period?: ContractRow['period'];
}

/** A contract that is its owner's default, or was it, and the first day of that. Without one it was so on all days. */
export interface DefaultStep {
  readonly contract_id: number;
  readonly since?: string;
}

type Figure =
  | 'markup_percent'
  | 'markup_amount'
  | 'budgeted_hours'
  | 'budgeted_amount'
  | 'weekly_hours_limit'
  | 'target_margin_pct'
  | 'commission_percent';

/** A contract of a client, or of a project: one of the two is set. */
export interface ContractRow
  extends
    Pick<
      Contract,
      | 'id'
      | 'client_id'
      | 'project_id'
      | 'name'
      | 'type'
      | 'period'
      | 'end_date'
      | 'status'
      | 'is_default'
      | 'notes'
      | 'attachment_url'
      | 'attachment_label'
      | 'commission_recipient_type'
      | 'commission_recipient_id'
      | 'commission_recipient_email'
      | 'commission_recipient_name'
      | 'offering_id'
      | 'created_at'
    >,
    Readonly<Record<Figure, number | null>> {
  /** Of a default: itself, then those that it replaced, newest first. Without them it holds for all days. */
  readonly default_steps?: readonly DefaultStep[];
  /** On which day somebody turned its default off or took it back, and since when it had been that. */
  readonly former_default?: { readonly until: string; readonly since?: string };
  /** It stays for what it has billed. */
  readonly deleted_at: string | null;
  /** Oldest first; the last may lie ahead. */
  readonly rates: readonly ContractRateRow[];
  /** What unbilled time charged when the price was changed, by the timer's id, until the new price is applied to it. */
  readonly kept_rates: Readonly<Record<number, number | null>>;
}

export interface ContractRecords {
  contracts: ContractRow[];
  /** Client contracts that do not hold for one of the client's projects. */
  excludedContracts: { project_id: string; contract_id: number }[];
  offerings: (Offering & { company_id: number })[];
}
