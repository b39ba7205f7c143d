/*
 * Binds the import routes for customers, invoices and payments to the functions that do the work,
 * and wraps their counts in totals. Invoices wait for their customer and payments for their
 * invoice, so a commit of one kind can make rows of the next ready.
 */
import type { Routes } from '../../call.ts';
import { connectedBooks } from './connectedBooks.ts';
import { importCustomers, previewCustomers } from './importCustomers.ts';
import { importInvoices, previewInvoices } from './importInvoices.ts';
import { importPayments, previewPayments } from './importPayments.ts';
import { syncBooks } from './syncBooks.ts';

/** What QuickBooks has of customers, invoices and payments, and how it comes here. */
export const customerImports: Routes = {
  'GET quickbooks/import/customers/preview': { for: 'owners', answer: previewCustomers },
  'POST quickbooks/import/customers/commit': {
    for: 'owners',
    answer: (call) => ({ totals: importCustomers(call) }),
  },

  'GET quickbooks/import/invoices/preview': { for: 'owners', answer: previewInvoices },
  'POST quickbooks/import/invoices/commit': {
    for: 'owners',
    answer: (call) => ({ totals: { created: importInvoices(call) } }),
  },

  'GET quickbooks/import/payments/preview': { for: 'owners', answer: previewPayments },
  'POST quickbooks/import/payments/commit': {
    for: 'owners',
    answer: (call) => ({ totals: { created: importPayments(call) } }),
  },

  // All that is new, without a review.
  'POST quickbooks/sync': {
    for: 'owners',
    answer(call) {
      // Called for its refusal alone: without a live connection the request ends here, before any
      // phase runs.
      connectedBooks(call);
      return { phases: syncBooks(call) };
    },
  },
};
