import type { InvoiceNumber, InvoiceRowId } from '#core/records/invoice.ts';
import { nextId } from '../../rows.ts';
import type { InvoiceRecords } from './invoiceRecords.ts';

/** The next invoice's. All companies share one row of numbers, so that each names one invoice, also a deleted one. */
export function nextNumber({ invoices, deletedInvoices }: InvoiceRecords): InvoiceNumber {
  const taken = [...invoices, ...deletedInvoices].map((row) => ({ id: Number(row.invoice_id) || 0 }));
  return String(nextId(taken)) as InvoiceNumber;
}

export function nextRowId({ invoices, deletedInvoices }: InvoiceRecords): InvoiceRowId {
  return nextId([...invoices, ...deletedInvoices]) as InvoiceRowId;
}
