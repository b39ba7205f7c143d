import { followsLines, serviceFee, subtotal } from '#core/lib/invoices/invoiceTotal.ts';
import type { InvoiceNumber } from '#core/records/invoice.ts';
import type { Records } from '../../records.ts';
import { change } from '../../rows.ts';
import { invoiceLines } from './invoiceLines.ts';
import type { InvoiceRow } from './invoiceRecords.ts';

const FEE_TERMS = ['total', 'service_fee_percent', 'service_fee_flat'] as const;

/** Changes an invoice. Its fee stays in step with what it is counted from, unless it is given. */
export function changeInvoice(row: InvoiceRow, fields: Partial<InvoiceRow>, { invoices }: Records): InvoiceRow {
  const next = { ...row, ...fields };
  if (FEE_TERMS.every((term) => next[term] === row[term])) return change(invoices, row, fields);
  return change(invoices, row, { service_fee_amount: serviceFee(next.total, next) || null, ...fields });
}

/** Lets the total of an open invoice follow its lines, unless it is locked. */
export function followLines(number: InvoiceNumber, records: Records): void {
  const invoice = records.invoices.find((row) => row.invoice_id === number);
  if (!invoice || !followsLines(invoice)) return;
  changeInvoice(invoice, { total: subtotal(invoiceLines(number, records)) }, records);
}
