import type { InvoiceNumber } from '#core/records/invoice.ts';
import type { Records } from '../../records.ts';
import { change } from '../../rows.ts';
import { invoiceLines } from './invoiceLines.ts';

/**
 * Before something on a voided invoice is billed again: that one keeps its lines as they were, and is locked, since they
 * are another invoice's from now on.
 */
export function keepFormerLines(
  rows: readonly { readonly invoice_id: InvoiceNumber | null }[],
  records: Records,
): void {
  const numbers = new Set(rows.map((row) => row.invoice_id));
  for (const invoice of records.invoices) {
    if (!numbers.has(invoice.invoice_id) || invoice.status !== 'voided' || invoice.former_lines) continue;
    change(records.invoices, invoice, {
      former_lines: invoiceLines(invoice.invoice_id, records),
      is_locked: true,
    });
  }
}
