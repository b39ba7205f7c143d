import type { Amount } from './amount.ts';
import type { InvoiceNumber } from './invoice.ts';
import type { Timer } from './timer.ts';

/** What people fill in about a timer. An empty text means none; rates may be texts as typed. */
export interface TimerForm extends Pick<
  Timer,
  | 'client_id'
  | 'project_id'
  | 'task_id'
  | 'duration'
  | 'invoice_duration'
  | 'notes'
  | 'invoice_notes'
  | 'admin_notes'
  | 'is_billable'
  | 'report_at'
  | 'invoiced_at'
> {
  readonly company_user_id: number | '';
  readonly user_id: number | '';
  readonly invoice_id?: InvoiceNumber | '' | null;
  readonly user_rate?: Amount | null;
  readonly client_rate?: Amount | null;
  /** These two say which tasks the form offered. */
  readonly not_assigned_to_me?: boolean;
  readonly completed_closed?: boolean;
}

export interface NewTimer extends TimerForm {
  readonly client_name?: string | null;
  readonly reviewed_at: '';
}

/** The whole timer, with what was changed on it. */
export type EditedTimer = Omit<Timer, keyof TimerForm | 'contract_id'> &
  TimerForm & { readonly contract_id: number | '' | null };

/** One row of a spreadsheet of worked time. */
export type ImportedTimer = Pick<
  Timer,
  | 'company_user_id'
  | 'report_at'
  | 'project_id'
  | 'client_id'
  | 'task_id'
  | 'duration'
  | 'notes'
  | 'is_billable'
  | 'client_rate'
  | 'user_rate'
>;
