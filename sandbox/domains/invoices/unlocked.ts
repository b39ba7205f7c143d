import { Refusal } from '../../call.ts';
import type { InvoiceRow } from './invoiceRecords.ts';

/** Takes an invoice that may be changed, or refuses the request. */
export function unlocked(invoice: InvoiceRow): InvoiceRow {
  if (!invoice.is_locked) return invoice;
  throw new Refusal(409, `Invoice ${invoice.invoice_id} is locked. Unlock it to change it.`);
}
