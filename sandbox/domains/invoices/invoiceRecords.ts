import type { Invoice, InvoiceNumber } from '#core/records/invoice.ts';

/** An invoice without what follows from its client, its lines, its payments and its chat. */
export interface InvoiceRow extends Pick<
  Invoice,
  | 'id'
  | 'invoice_id'
  | 'status'
  | 'start_date'
  | 'end_date'
  | 'due_date'
  | 'paid_at'
  | 'created_at'
  | 'to_client_id'
  | 'from_company_id'
  | 'display_mode'
  | 'note'
  | 'payment_notes'
  | 'quickbooks_invoice_id'
  | 'quickbooks_modified_at'
> {
  readonly date: string;
  /** Whose work it bills; another client may get the invoice. */
  readonly client_id: string;
  /** What the lines come to, unless it is locked. */
  readonly total: number;
  readonly total_locked: boolean;
  readonly is_locked: boolean;
  readonly service_fee_percent: number | null;
  readonly service_fee_flat: number | null;
  readonly service_fee_amount: number | null;
  /** Lets anybody who has it read the invoice. */
  readonly share_token: string | null;
}

/** A line that is no tracked time: a billed expense, a recurring or another item. */
export interface InvoiceItemRow {
  /** Apart from the timers' ids, which are lines too. */
  readonly id: number;
  readonly invoice_id: InvoiceNumber;
  readonly project_id: string | null;
  readonly description: string;
  readonly amount: number;
  readonly date: string;
  /** The expense that it pays back. */
  readonly expense_id: number | null;
}

export interface InvoiceRecords {
  invoices: InvoiceRow[];
  invoiceItems: InvoiceItemRow[];
}
