import type { Invoice, InvoiceLine, InvoiceNumber } from '#core/records/invoice.ts';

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
  /** The lines of a voided invoice from when another one took some of them: it stays as it was, and voided. */
  readonly former_lines: readonly InvoiceLine[] | null;
}

/** Something billable that is no tracked time: an expense, one month of a recurring item, or anything else. */
export interface InvoiceItemRow {
  readonly id: number;
  /** None while it waits for an invoice. */
  readonly invoice_id: InvoiceNumber | null;
  readonly project_id: string | null;
  readonly task_id: string | null;
  readonly description: string;
  /** Dollars for each of the "hours" that its line shows; one, unless somebody changed it. */
  readonly amount: number;
  readonly hours: number;
  readonly is_billable: boolean;
  /** What it cost the company. */
  readonly paid_amount: number | null;
  readonly date: string;
  /** The expense that it pays back. */
  readonly expense_id: number | null;
  /** How much of its charge that is, in dollars, once the price was changed: until then they are the same. */
  readonly portion?: number;
  /** The recurring item that it bills for a month. */
  readonly recurring_item_id: number | null;
  /** "YYYY-MM": that month, also when the date is changed. */
  readonly month?: string;
  /** The expense that it paid back, while that is deleted: the whole, where it was split. */
  readonly deleted_expense_id?: number | null;
  /** The project that it was written for, from when its expense got one. */
  readonly own_project_id?: string | null;
}

/** A contract's own price, on the only invoice that bills it. */
export interface BilledContractRow {
  readonly id: number;
  readonly invoice_id: InvoiceNumber;
  readonly contract_id: number;
  readonly amount: number;
  /** "YYYY-MM": a retainer has a price for each. */
  readonly month: string | null;
}

export interface InvoiceRecords {
  invoices: InvoiceRow[];
  /** Their numbers and ids are never given again. */
  deletedInvoices: Pick<InvoiceRow, 'id' | 'invoice_id'>[];
  invoiceItems: InvoiceItemRow[];
  billedContracts: BilledContractRow[];
}
