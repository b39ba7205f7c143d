/*
 * Answers an owner's request to sync an invoice by giving it a QuickBooks id, or keeping the one
 * it has, and storing that on its row.
 */
import type { Routes } from '../../call.ts';
import { change } from '../../rows.ts';
import { connectedBooks } from '../books/connectedBooks.ts';
import { numberedInvoice } from './invoiceDocuments.ts';

/** Invoices in the company's QuickBooks. */
export const invoiceBooks: Routes = {
  'POST quickbooks/sync-invoice/<number>': {
    for: 'owners',
    answer(call) {
      const { records, path } = call;
      const invoice = numberedInvoice(path.number, call);
      const books = connectedBooks(call);
      const known = [
        ...books.invoices.map(({ qb_id }) => qb_id),
        ...records.invoices.map((row) => row.quickbooks_invoice_id),
      ];
      // An invoice without an id counts as 0. If "I-884" is the highest among the books and the
      // records, the next is "I-885".
      const highest = Math.max(...known.map((id) => Number(id?.replace('I-', '') ?? 0)));
      const quickbooks_invoice_id = invoice.quickbooks_invoice_id ?? `I-${highest + 1}`;
      change(records.invoices, invoice, { quickbooks_invoice_id, quickbooks_modified_at: null });
      return { quickbooks_invoice_id };
    },
  },
};
