import type { ContractType } from './contract.ts';
import type { InvoiceNumber } from './invoice.ts';

/** Time that somebody tracked. Instants are UTC, "YYYY-MM-DD HH:mm:ss". */
export interface Timer {
  readonly id: number;
  /** Anything but "running" has stopped. */
  readonly status: 'running' | (string & {});
  readonly created_at: string;
  readonly restarted_at: string | null;
  /** Seconds, without the time since `restarted_at`. */
  readonly duration: number;
  readonly report_at: string;
  readonly reviewed_at: string | null;
  readonly reviewed_by_company_user_id: number | null;
  readonly task_id: string | null;
  readonly task_title: string | null;
  readonly task_status: string | null;
  readonly task_fixed_price: number | null;
  readonly task_project_contract_id: number | null;
  readonly project_id: string | null;
  readonly project_name: string | null;
  readonly client_id: string | null;
  readonly client_name: string | null;
  readonly company_user_id: number;
  readonly user_id: number;
  readonly user_rate: number | null;
  readonly client_rate: number | null;
  readonly default_user_rate: number | null;
  readonly default_client_rate: number | null;
  readonly user: { readonly default_user_rate: number | null };
  readonly is_billable: boolean;
  readonly is_ai_assisted: boolean;
  readonly is_paid: boolean;
  readonly notes: string | null;
  readonly invoice_notes: string | null;
  readonly admin_notes: string | null;
  readonly contract_id: number | null;
  readonly effective_contract_id: number | null;
  readonly project_contract_id: number | null;
  readonly contract_type: ContractType | null;
  readonly contract_name: string | null;
  readonly contract_amount: number | null;
  readonly contract_rate: number | null;
  readonly invoice_id: InvoiceNumber | null;
  /** Seconds; none when the invoice takes the timer's own duration. */
  readonly invoice_duration: number | null;
  readonly invoice_time: number | null;
  /** Hours. */
  readonly invoice_time_rounded: number | null;
  /** Hours. */
  readonly time_rounded: number;
  readonly invoiced_at: string | null;
  readonly exported_at: string | null;
}
