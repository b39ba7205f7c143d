import type { ContractType } from './contract.ts';
import type { InvoiceNumber } from './invoice.ts';
import { amount, maybe, neededNumber, record } from './record.ts';

/** Time that somebody tracked. Instants are UTC, "YYYY-MM-DD HH:mm:ss"; rates are dollars an hour. */
export interface Timer {
  readonly id: number;
  /** Anything but "running" has stopped. */
  readonly status: 'running' | (string & {});
  readonly created_at: string;
  readonly restarted_at: string | null;
  /** Seconds, without the time since `restarted_at`. */
  readonly duration: number;
  /** The moment that the work counts for; its day is the viewer's. */
  readonly report_at: string;
  readonly reviewed_at: string | null;
  readonly reviewed_by_company_user_id: number | null;
  readonly task_id: string | null;
  readonly task_title: string | null;
  readonly task_status: string | null;
  readonly task_fixed_price: number | null;
  /** The contract chosen on the task. */
  readonly task_project_contract_id: number | null;
  readonly project_id: string | null;
  readonly project_name: string | null;
  readonly client_id: string | null;
  readonly client_name: string | null;
  readonly company_user_id: number;
  readonly user_id: number;
  /** Set on the timer itself; without it the default applies. Only admins get other people's rates. */
  readonly user_rate: number | null;
  readonly client_rate: number | null;
  readonly default_user_rate: number | null;
  readonly default_client_rate: number | null;
  readonly user: { readonly default_user_rate: number | null };
  readonly is_billable: boolean;
  readonly is_ai_assisted: boolean;
  readonly is_paid: boolean;
  /** In the list of what people earned: the payment that paid it. */
  readonly payment_id?: number | null;
  /** Plain text or HTML; "null" and "&#8203;" mean none. */
  readonly notes: string | null;
  readonly invoice_notes: string | null;
  readonly admin_notes: string | null;
  /** The contract that the timer was tied to. */
  readonly contract_id: number | null;
  /** The contract that it bills against: its own, its task's or a default. */
  readonly effective_contract_id: number | null;
  readonly project_contract_id: number | null;
  readonly contract_type: ContractType | null;
  readonly contract_name: string | null;
  readonly contract_amount: number | null;
  readonly contract_rate: number | null;
  readonly invoice_id: InvoiceNumber | null;
  /** Seconds; none when the invoice takes the timer's own duration. */
  readonly invoice_duration: number | null;
  /** Hours to bill. */
  readonly invoice_time: number | null;
  /** Hours to bill, to the nearest hundredth. */
  readonly invoice_time_rounded: number | null;
  /** Hours worked, to the nearest hundredth. */
  readonly time_rounded: number;
  readonly invoiced_at: string | null;
  readonly exported_at: string | null;
  /** In lists of what waits for an invoice: no tracked time, but an amount to bill. */
  readonly is_item?: boolean;
  /** On a timer asked for alone: the client's rate when the timer has none, and where it comes from. */
  readonly effective_default_client_rate?: { readonly rate: number | null; readonly source: string } | null;
}

export const timer = record<Timer>({
  id: neededNumber,
  status: '',
  created_at: '',
  duration: 0,
  report_at: '',
  task_fixed_price: amount,
  company_user_id: 0,
  user_id: 0,
  user_rate: maybe(amount),
  client_rate: maybe(amount),
  default_user_rate: maybe(amount),
  default_client_rate: maybe(amount),
  user: record<Timer['user']>({ default_user_rate: maybe(amount) }),
  is_billable: false,
  is_ai_assisted: false,
  is_paid: false,
  contract_amount: amount,
  contract_rate: amount,
  invoice_duration: amount,
  invoice_time: amount,
  invoice_time_rounded: amount,
  time_rounded: 0,
  effective_default_client_rate: maybe(
    record<NonNullable<Timer['effective_default_client_rate']>>({ rate: amount, source: '' }),
  ),
});

/** One earlier state of a timer. */
export interface TimerHistoryEntry {
  readonly id: number;
  readonly status: Timer['status'] | null;
  /** Seconds. */
  readonly duration: number | null;
  readonly notes: string | null;
  readonly updated_at: string;
}

export const timerHistoryEntry = record<TimerHistoryEntry>({ id: neededNumber, updated_at: '' });
