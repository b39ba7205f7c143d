import { Refusal, type Routes } from '../../call.ts';
import { change } from '../../rows.ts';
import { numberedInvoice } from './invoiceDocuments.ts';

/** Invoices in the company's QuickBooks. */
export const invoiceBooks: Routes = {
  'POST quickbooks/sync-invoice/<number>': {
    for: 'owners',
    answer(call) {
      const { records, me, path } = call;
      const invoice = numberedInvoice(path.number, call);
      const books = records.quickbooks.find(({ company_id }) => company_id === me.company_id);
      if (!books?.connected_at) throw new Refusal(409, 'Connect QuickBooks in the settings first.');
      const known = [
        ...books.invoices.map(({ qb_id }) => qb_id),
        ...records.invoices.map((row) => row.quickbooks_invoice_id),
      ];
      const highest = Math.max(...known.map((id) => Number(id?.replace('I-', '') ?? 0)));
      const quickbooks_invoice_id = invoice.quickbooks_invoice_id ?? `I-${highest + 1}`;
      change(records.invoices, invoice, { quickbooks_invoice_id, quickbooks_modified_at: null });
      return { quickbooks_invoice_id };
    },
  },
};
