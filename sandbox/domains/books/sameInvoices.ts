import { invoiceAmount } from '#core/lib/invoices/invoiceTotal.ts';
import type { Call } from '../../call.ts';
import { change } from '../../rows.ts';
import { companyInvoices } from '../invoices/invoiceRecord.ts';
import type { InvoiceRow } from '../invoices/invoiceRecords.ts';
import { connectedBooks } from './connectedBooks.ts';
import { customerClients } from './importCustomers.ts';
import { noteImported } from './noteImported.ts';

/**
 * Invoices that somebody has written both here and in QuickBooks, by their id there: they have one number, one recipient,
 * and one sum that this client pays.
 */
export function sameInvoices(call: Call): ReadonlyMap<string, InvoiceRow> {
  const own = companyInvoices(call);
  const known = new Set(own.map((row) => row.quickbooks_invoice_id));
  const clients = customerClients(call);
  const unknown = new Map<string | null, InvoiceRow>(
    own.filter((row) => !row.quickbooks_invoice_id && row.status !== 'voided').map((row) => [row.invoice_id, row]),
  );
  const same = new Map<string, InvoiceRow>();
  for (const { qb_id, invoice_number, qb_customer_id, total } of connectedBooks(call).invoices) {
    const row = unknown.get(invoice_number);
    if (!row || known.has(qb_id)) continue;
    if (row.to_client_id !== clients.get(qb_customer_id)?.id || invoiceAmount(row) !== total) continue;
    same.set(qb_id, row);
    unknown.delete(invoice_number); // QuickBooks may have the number twice
  }
  return same;
}

/** Notes that they are one each. Returns how many. */
export function linkSameInvoices(call: Call): number {
  const same = sameInvoices(call);
  for (const [quickbooks_invoice_id, row] of same) change(call.records.invoices, row, { quickbooks_invoice_id });
  noteImported([...same.keys()], call);
  return same.size;
}
