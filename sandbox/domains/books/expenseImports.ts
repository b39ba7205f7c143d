/*
 * Binds the expense routes to their functions. Charges and bill payments share one preview and one
 * commit, told apart by the name of their list in the books.
 */
import type { Call, Route, Routes } from '../../call.ts';
import { findTransactions } from './findTransactions.ts';
import { type ExpenseList, fillInExpenses, importExpenses, previewExpenses } from './importExpenses.ts';

const preview = (list: ExpenseList): Route => ({ for: 'owners', answer: (call) => previewExpenses(list, call) });

const commit = (list: ExpenseList): Route => ({
  for: 'owners',
  answer: (call: Call) => ({ totals: { created: importExpenses(list, call) } }),
});

/** What QuickBooks has of expenses, and how it comes here. */
export const expenseImports: Routes = {
  'GET quickbooks/import/expenses/preview': preview('expenses'),
  'POST quickbooks/import/expenses/commit': commit('expenses'),
  'GET quickbooks/import/bill-payments/preview': preview('billPayments'),
  'POST quickbooks/import/bill-payments/commit': commit('billPayments'),
  'POST quickbooks/import/expenses/backfill': {
    for: 'owners',
    // Adds no expenses: it fills gaps in those imported from either list, within the dates that
    // were sent.
    answer: (call) => ({ updated: fillInExpenses(call) }),
  },
  'GET quickbooks/diagnose-transaction': { for: 'owners', answer: findTransactions },
};
