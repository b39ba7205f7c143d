import type { ContractType } from './contract.ts';

declare const rowId: unique symbol;
declare const invoiceNumber: unique symbol;
/** Row id of an invoice, used by every path that changes one. */
export type InvoiceRowId = number & { readonly [rowId]: true };
/** Number of an invoice as people see it, such as "1001". */
export type InvoiceNumber = string & { readonly [invoiceNumber]: true };

export type InvoiceStatus = 'open' | 'sent' | 'paid' | 'voided';
export type PaymentMethod = 'check' | 'ach' | 'zelle' | 'venmo' | 'paypal' | 'usdc' | 'upwork' | 'wise' | 'other';

export interface Invoice {
  readonly id: InvoiceRowId;
  readonly invoice_id: InvoiceNumber;
  readonly status: InvoiceStatus;
  readonly date: string;
  readonly date_formatted: string;
  readonly start_date: string | null;
  readonly start_date_formatted: string | null;
  readonly end_date: string | null;
  readonly end_date_formatted: string | null;
  readonly due_date: string | null;
  readonly paid_at: string | null;
  readonly created_at: string;
  readonly client: {
    readonly id: string;
    readonly name: string;
    readonly color: string | null;
    readonly client_company_id: number | null;
    readonly billable_client_id: string | null;
  };
  readonly to_client_id: string;
  readonly from_company_id: number;
  readonly projects: readonly { readonly name: string }[];
  /** Without the service fee. */
  readonly total: number;
  readonly total_locked: boolean;
  readonly is_locked: boolean;
  readonly service_fee_percent: number | null;
  readonly service_fee_flat: number | null;
  readonly service_fee_amount: number;
  readonly display_mode: 'timer' | 'task';
  readonly user_payable: number;
  readonly payments: readonly InvoicePayment[];
  readonly note: string | null;
  readonly payment_notes: string | null;
  readonly comments_count: number;
  readonly quickbooks_invoice_id: string | null;
  readonly quickbooks_modified_at: string | null;
}

/** One line of an invoice document: a timer, or a task in task mode. */
export interface InvoiceLine {
  readonly id: number;
  readonly project_id: string | null;
  readonly projectname: string | null;
  readonly client_name: string | null;
  readonly report_at: string;
  readonly notes: string | null;
  readonly invoice_notes: string | null;
  readonly notes_display: string | null;
  readonly task_id: string | null;
  readonly task_title: string | null;
  readonly task: { readonly title: string; readonly status: string; readonly fixed_price: number | null } | null;
  readonly client_rate: number | null;
  /** Hours. */
  readonly time?: number;
  readonly task_invoice?: number;
  readonly invoice_time_rounded: number | null;
  readonly invoice_duration: number | null;
  readonly duration: number;
  readonly is_billable: boolean;
  readonly user_rate: number | null;
  readonly user: { readonly default_user_rate: number | null };
  readonly contract_id: number | null;
  readonly contract_amount: number | null;
  readonly contract_type: ContractType | null;
  readonly contract_name: string | null;
}

export interface InvoicePayment {
  readonly id: number;
  readonly invoice_id: InvoiceNumber;
  readonly amount: number;
  readonly type: PaymentMethod;
  readonly client: string | null;
  readonly check_no: string | null;
  readonly check_date: string | null;
  readonly fee: number | null;
  readonly note: string | null;
  readonly created_at: string;
  readonly client_payment_id: number | null;
  /** Inside a client payment. */
  readonly invoice?: { readonly invoice_id: InvoiceNumber };
}

/** Money received from a client, spread over invoices. */
export interface ClientPayment {
  readonly id: number;
  readonly client: Pick<Invoice['client'], 'id' | 'name' | 'color' | 'client_company_id'> | null;
  /** Whole sum, as decimal text. */
  readonly amount: string;
  readonly type: PaymentMethod;
  readonly check_no: string | null;
  readonly fee: number | null;
  readonly payment_date: string;
  readonly payment_note: string | null;
  readonly invoice_payments: readonly InvoicePayment[];
  readonly invoice_payments_sum_amount: number;
  readonly company_user_id: number;
  readonly created_at: string;
}

/** Something billable that is no tracked time. */
export interface InvoiceableItem {
  readonly id: number;
  readonly project_id: string;
  readonly description: string;
  readonly invoice_amount: number;
  readonly paid_amount: number;
  readonly date: string;
  readonly expense_id: number | null;
}

export interface RecurringItem {
  readonly id: number;
  readonly project_id: string;
  readonly description: string;
  readonly cost: number;
  readonly amortizes_expense_id: number | null;
  readonly linked_expense_id: number | null;
  readonly is_active: boolean;
}
