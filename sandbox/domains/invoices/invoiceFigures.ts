import type { Routes } from '../../call.ts';
import { day, readFields } from '../../sentFields.ts';
import { clientSummaries } from './clientSummaries.ts';
import { companyInvoices } from './invoiceRecord.ts';
import { monthlyFigures } from './monthlyFigures.ts';
import { invoiceYears } from './totalsByYear.ts';

/** What clients were billed and have paid, by year and month. */
export const invoiceFigures: Routes = {
  // All clients, whatever page is asked for: who sees the summary can't turn pages.
  'GET invoice_summary': {
    for: 'owners',
    answer(call) {
      const invoices = companyInvoices(call);
      return { invoice_years: invoiceYears(invoices), summary: clientSummaries(invoices, call.records) };
    },
  },

  'GET invoice_graph_data': {
    for: 'owners',
    needs: ['startDate', 'endDate'],
    answer(call) {
      const { startDate, endDate } = readFields({ startDate: day, endDate: day }, call.sent);
      return { data: monthlyFigures([startDate!, endDate!], call) };
    },
  },
};
