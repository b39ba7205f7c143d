import type { InvoiceRow } from './invoiceRecords.ts';

/** What an invoice has at first, whatever it bills. */
export const BLANK_INVOICE = {
  paid_at: null,
  total_locked: false,
  is_locked: false,
  service_fee_percent: null,
  service_fee_flat: null,
  service_fee_amount: null,
  display_mode: 'timer',
  note: null,
  payment_notes: null,
  quickbooks_invoice_id: null,
  quickbooks_modified_at: null,
  share_token: null,
  former_lines: null,
} satisfies Partial<InvoiceRow>;
