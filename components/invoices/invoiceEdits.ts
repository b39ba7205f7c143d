import type { Invoice, InvoiceLine } from '#core/records/invoice.ts';
import { Edits } from '#core/store/edits.ts';

/** What is on an invoice. */
export interface InvoiceLines {
  readonly lines: readonly InvoiceLine[];
}

/**
 * Changes that the server has not answered for yet, by the invoice's row id. Both kinds wait in one turn, since the total
 * follows the lines.
 */
export const invoiceEdits = new Edits<Invoice>('invoice');
export const lineEdits = new Edits<InvoiceLines>('invoice');
