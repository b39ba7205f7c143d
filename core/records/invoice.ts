import type { ContractType } from './contract.ts';
import { amount, day, list, maybe, needed, neededNumber, neededText, record } from './record.ts';
import type { Task } from './task.ts';

declare const rowId: unique symbol;
declare const invoiceNumber: unique symbol;
/** Row id of an invoice, used by every path that changes one. */
export type InvoiceRowId = number & { readonly [rowId]: true };
/** Number of an invoice as people see it, such as "1001". */
export type InvoiceNumber = string & { readonly [invoiceNumber]: true };

export type InvoiceStatus = 'open' | 'sent' | 'paid' | 'voided';
export type PaymentMethod = 'check' | 'ach' | 'zelle' | 'venmo' | 'paypal' | 'usdc' | 'upwork' | 'wise' | 'other';

/** Days are "YYYY-MM-DD", instants UTC. */
export interface Invoice {
  readonly id: InvoiceRowId;
  readonly invoice_id: InvoiceNumber;
  readonly status: InvoiceStatus;
  readonly date: string | null;
  readonly date_formatted: string;
  readonly start_date: string | null;
  readonly start_date_formatted: string | null;
  readonly end_date: string | null;
  readonly end_date_formatted: string | null;
  readonly due_date: string | null;
  readonly paid_at: string | null;
  readonly created_at: string;
  readonly client: InvoiceClient | null;
  readonly to_client_id: string;
  readonly to_client?: Pick<InvoiceClient, 'id' | 'name'> | null;
  readonly from_company_id: number;
  readonly projects: readonly { readonly name: string }[];
  /** Without the service fee. */
  readonly total: number | null;
  /** The total no longer follows the lines. */
  readonly total_locked: boolean;
  /** Nobody may change the invoice. */
  readonly is_locked: boolean;
  readonly service_fee_percent: number | null;
  readonly service_fee_flat: number | null;
  readonly service_fee_amount: number | null;
  readonly display_mode: 'timer' | 'task';
  /** What the invoice's work costs in workers' pay. */
  readonly user_payable: number | null;
  /** What the company has paid for the costs that it recharges. */
  readonly expense_cost?: number | null;
  readonly payments: readonly InvoicePayment[];
  readonly note: string | null;
  readonly payment_notes: string | null;
  readonly comments_count: number;
  readonly quickbooks_invoice_id: string | null;
  readonly quickbooks_modified_at: string | null;
}

export interface InvoiceClient {
  readonly id: string;
  readonly name: string;
  readonly color: string | null;
  readonly client_company_id: number | null;
  /** The client that pays, when it is another one. */
  readonly billable_client_id: string | null;
}

/** One line of an invoice document: a timer, or a task in task mode. */
export interface InvoiceLine {
  readonly id: number;
  readonly project_id: string | null;
  readonly projectname: string | null;
  readonly client_name: string | null;
  readonly report_at: string;
  /** HTML, as the worker wrote it. */
  readonly notes: string | null;
  /** What the invoice says instead. */
  readonly invoice_notes: string | null;
  readonly notes_display: string | null;
  readonly task_id: string | null;
  readonly task_title: string | null;
  readonly task: Pick<Task, 'title' | 'status' | 'fixed_price'> | null;
  /** Dollars an hour. */
  readonly client_rate: number | null;
  /** Hours; a task's line has `task_invoice` instead. */
  readonly time?: number | null;
  readonly task_invoice?: number | null;
  readonly invoice_time_rounded: number | null;
  /** Seconds. */
  readonly invoice_duration: number | null;
  /** Seconds worked. */
  readonly duration: number;
  readonly is_billable: boolean;
  readonly user_rate: number | null;
  readonly user: { readonly default_user_rate: number | null } | null;
  readonly contract_id: number | null;
  /** Above 0, the contract's lines are billed as this one amount. */
  readonly contract_amount: number | null;
  readonly contract_type: ContractType | null;
  readonly contract_name: string | null;
}

/** Money that an invoice received. */
export interface InvoicePayment {
  readonly id: number;
  readonly invoice_id: InvoiceNumber;
  readonly amount: number | null;
  /** None means a check. */
  readonly type: PaymentMethod | null;
  /** The same record as the invoice's. */
  readonly client: InvoiceClient | null;
  /** Number of the check, or the transaction's id. */
  readonly check_no: string | null;
  readonly check_date: string | null;
  readonly fee: number | null;
  readonly note: string | null;
  readonly company_user_id: number | null;
  readonly created_at: string;
  /** The client payment that it is a part of. */
  readonly client_payment_id: number | null;
  /** Inside a client payment. */
  readonly invoice?: { readonly invoice_id: InvoiceNumber; readonly status?: InvoiceStatus };
}

/** Money received from a client, spread over invoices. */
export interface ClientPayment {
  readonly id: number;
  readonly client:
    | (Pick<InvoiceClient, 'id' | 'name' | 'color' | 'client_company_id'> &
        Partial<Pick<InvoiceClient, 'billable_client_id'>>)
    | null;
  /** Whole sum, as decimal text. */
  readonly amount: string | null;
  readonly type: PaymentMethod | null;
  readonly check_no: string | null;
  readonly fee: number | null;
  readonly payment_date: string | null;
  /** "0" means none. */
  readonly payment_note: string | null;
  readonly invoice_payments: readonly InvoicePayment[];
  readonly invoice_payments_sum_amount: number | null;
  readonly company_user_id: number | null;
  readonly created_at: string;
}

/** Something billable that is no tracked time. */
export interface InvoiceableItem {
  readonly id: number;
  /** Empty for none. */
  readonly project_id: string;
  /** Who pays for it, where it has no project. */
  readonly client_id?: string | null;
  readonly description: string;
  /** What the client is charged. */
  readonly invoice_amount: number | null;
  /** What it cost the company. */
  readonly paid_amount: number | null;
  readonly date: string;
  /** The expense whose remainder it bills. */
  readonly expense_id: number | null;
  /** Dollars of that expense's charge, where its own price has become another one. */
  readonly portion?: number | null;
  /** The recurring item that it bills for a month, "YYYY-MM". */
  readonly recurring_item_id?: RecurringItem['id'];
  readonly month?: string;
}

/** An amount billed to a project again and again. */
export interface RecurringItem {
  readonly id: number;
  readonly project_id: string;
  readonly description: string;
  readonly cost: number | null;
  /** A past expense that each invoice pays back a part of. */
  readonly amortizes_expense_id: number | null;
  /** An ongoing cost, against which the margin is counted. */
  readonly linked_expense_id: number | null;
  readonly is_active: boolean;
  /** "YYYY-MM", in which it was made. Without it, only the last month of a period is charged. */
  readonly first_month?: string;
  /** "YYYY-MM", in order: the months that have a charge already, on an invoice or waiting for one. */
  readonly charged_months?: readonly string[];
}

const invoiceClient = record<InvoiceClient>({ id: needed, name: '' });

export const invoicePayment = record<InvoicePayment>({
  id: neededNumber,
  invoice_id: needed,
  amount,
  client: maybe(invoiceClient),
  fee: amount,
  created_at: '',
});

export const invoice = record<Invoice>({
  id: needed,
  invoice_id: needed,
  status: needed,
  date_formatted: '',
  created_at: '',
  client: maybe(invoiceClient),
  to_client_id: '',
  from_company_id: 0,
  projects: list(record<Invoice['projects'][number]>({ name: needed })),
  total: amount,
  total_locked: false,
  is_locked: false,
  service_fee_percent: amount,
  service_fee_flat: amount,
  service_fee_amount: amount,
  display_mode: 'timer',
  user_payable: maybe(amount),
  expense_cost: maybe(amount),
  payments: list(invoicePayment),
  comments_count: 0,
});

export const invoiceLine = record<InvoiceLine>({
  id: neededNumber,
  report_at: '',
  task: maybe(record<NonNullable<InvoiceLine['task']>>({ title: '', status: '', fixed_price: amount })),
  client_rate: amount,
  time: maybe(amount),
  task_invoice: maybe(amount),
  invoice_time_rounded: amount,
  duration: 0,
  is_billable: false,
  user_rate: maybe(amount),
  user: maybe(record<NonNullable<InvoiceLine['user']>>({ default_user_rate: maybe(amount) })),
  contract_amount: amount,
});

export const clientPayment = record<ClientPayment>({
  id: neededNumber,
  client: maybe(record<NonNullable<ClientPayment['client']>>({ id: needed, name: '' })),
  fee: amount,
  payment_date: day,
  invoice_payments: list(invoicePayment),
  invoice_payments_sum_amount: amount,
  created_at: '',
});

export const invoiceableItem = record<InvoiceableItem>({
  id: neededNumber,
  project_id: '',
  description: '',
  invoice_amount: amount,
  paid_amount: amount,
  date: '',
  portion: maybe(amount),
});

export const recurringItem = record<RecurringItem>({
  id: neededNumber,
  project_id: '',
  description: '',
  cost: amount,
  is_active: false,
  first_month: maybe(neededText),
  charged_months: maybe(list(neededText)),
});
