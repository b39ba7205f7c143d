/*
 * Builds the starting row of books for one company, with its chart of accounts filled in and each
 * list of later traffic empty. Both timestamps begin as null: the sign-in route adds this row
 * first and sets connected_at right after.
 */
import type { QuickBooksBooks } from './bookRecords.ts';
import { account } from './demoBooks.ts';

/** The books of a company that connects for the first time: the accounts that QuickBooks begins with, and no money yet. */
export function newBooks(company_id: number): QuickBooksBooks {
  // Each call makes new arrays and objects, so companies never share a list. They start empty, not
  // absent, because noteImported spreads `imported` and pushExpense filters `pushed` without a
  // check.
  return {
    company_id,
    realm_id: String(9130350011842000 + company_id),
    connected_at: null,
    balances_synced_at: null,
    accounts: [
      account('35', 'Checking', 'Bank', 'Checking', 0),
      account('52', 'Accounts receivable', 'Accounts Receivable', 'Accounts Receivable', 0),
      account('57', 'Accounts payable', 'Accounts Payable', 'Accounts Payable', 0),
      account('70', 'Operating expenses', 'Expense', 'Office Expenses', 0),
      account('74', 'Subcontractors', 'Expense', 'Payroll Expenses', 0),
      account('80', 'Cost of goods sold', 'Cost of Goods Sold', 'Supplies & Materials', 0),
      account('91', "Owner's draws", 'Equity', 'Partner Distributions', 0),
    ],
    pulledAccounts: [],
    mappings: {},
    pushed: [],
    customerLinks: [],
    imported: [],
    customers: [],
    invoices: [],
    payments: [],
    expenses: [],
    billPayments: [],
    otherTransactions: { Check: [], Bill: [], JournalEntry: [] },
  };
}
