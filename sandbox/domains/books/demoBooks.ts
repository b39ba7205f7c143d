/*
 * Builds the QuickBooks side of the demo data: one connected company with accounts, customers,
 * invoices, payments and money that went out. Most dates are counted from the day that is passed
 * in, so the demo ages with the clock. Ids tie the lists together: customer links point to demo
 * clients, invoices to customers and payments to invoices. Some records are here already and
 * others wait at different steps, so that previews, imports and syncs all find something to do.
 * Small helpers fill in the fields that rows of a kind share.
 */
import type { AccountBalance } from '#core/records/accounting.ts';
import type { Days } from '../../daysFrom.ts';
import { AGENCY, clientId } from '../../demoIds.ts';
import { demoExpenses } from '../money/demoExpenses.ts';
import type { BookRecords, BookedExpense } from './bookRecords.ts';

export function demoBooks(days: Days): BookRecords {
  // The calendar year before today's, not 365 days back: for 2026-12-03 it is 2025, and invoice
  // I-655 is dated 2025-12-01.
  const lastYear = Number(days.day(0).slice(0, 4)) - 1;
  // Charges behind the demo expenses are derived from those expenses, so that ids, dates and
  // amounts agree on both sides. The import recognises what is here by that id; a list written by
  // hand could drift and offer the same charge twice.
  const imported = demoExpenses(days).expenses.flatMap((row) => {
    // The fallback makes the books know more than the expense does, which gives fillInExpenses a
    // category to add.
    const { quickbooks_expense_id: id, vendor, bank_description: note, quickbooks_category } = row;
    // One got its category there after it had come here.
    const category = quickbooks_category ?? 'Office supplies';
    // An expense without a QuickBooks id was not imported, so the books get no charge for it.
    return id ? [spent(id, row.report_at, vendor, note, row.expense, { category })] : [];
  });
  // The cases depend on each other. C-12 and C-15 are linked, so I-870 has its client, while C-31
  // is not and holds I-884 back. P-409 pays I-870 in full: 1400 + 280 = 1680. Both bill payments
  // match a bill in vendor and amount, so a search for 320 without a date finds B-208 and L-31.
  // QB-5131 and QB-5133 are written here and not taken from the demo expenses. Tests rely on the
  // balances, on which ids are linked and on the connection being 88 days old.
  return {
    quickbooks: [
      {
        company_id: AGENCY,
        realm_id: '9130350011842207',
        connected_at: days.at(-88, '15:20'),
        balances_synced_at: days.at(-2, '14:10'),
        accounts: [
          account('35', 'Operating checking', 'Bank', 'Checking', 18_420.75),
          account('36', 'Tax savings', 'Bank', 'Savings', 9_500),
          account('41', 'Studio card', 'Credit Card', 'Credit Card', 1_286.4),
          account('52', 'Accounts receivable', 'Accounts Receivable', 'Accounts Receivable', 4_315),
          account('57', 'Accounts payable', 'Accounts Payable', 'Accounts Payable', 620),
          account('70', 'Operating expenses', 'Expense', 'Office Expenses', 5_904.12),
          account('71', 'Software', 'Expense', 'Office Expenses', 1_812, '70'),
          account('74', 'Subcontractors', 'Expense', 'Payroll Expenses', 3_960),
          account('80', 'Project materials', 'Cost of Goods Sold', 'Supplies & Materials', 1_608.5),
          account('91', "Owner's draws", 'Equity', 'Partner Distributions', 12_000),
        ],
        pulledAccounts: ['35', '36', '41', '52', '57'],
        mappings: {
          overhead: { id: '70', name: 'Operating expenses' },
          labor: { id: '74', name: 'Subcontractors' },
          resale: { id: '80', name: 'Project materials' },
          owner_draw: { id: '91', name: "Owner's draws" },
        },
        pushed: [],
        customerLinks: [
          { qb_id: 'C-12', client_id: clientId(1) },
          { qb_id: 'C-15', client_id: clientId(4) },
        ],
        imported: ['I-655'],
        customers: [
          customer('C-12', 'Kestrel Outdoors', 'accounts@kestrel.demo.test', '(207) 555-0112', '12 Wharf Street'),
          customer('C-15', 'Alder Bakery', 'orders@alder.demo.test', '(207) 555-0125', '3 Station Square'),
          customer('C-31', 'Saltmarsh Ceramics', 'orders@saltmarsh.demo.test', '(207) 555-0164', '4 Kiln Lane'),
          // The name of a client that we have already.
          customer('C-33', 'Juniper Press', 'accounts@juniper.demo.test', '(207) 555-0137', '61 Canal Street'),
        ],
        invoices: [
          {
            qb_id: 'I-655',
            invoice_number: '1011',
            date: `${lastYear}-12-01`,
            due_date: `${lastYear}-12-31`,
            qb_customer_id: 'C-15',
            qb_customer_name: 'Alder Bakery',
            lines: [{ description: 'Newsletters, autumn and winter', amount: 960 }],
            total: 960,
            status: 'paid',
            version: 4,
          },
          {
            qb_id: 'I-870',
            invoice_number: '0987',
            date: days.day(-120),
            due_date: days.day(-90),
            qb_customer_id: 'C-12',
            qb_customer_name: 'Kestrel Outdoors',
            lines: [
              { description: 'Photographs of the spring range', amount: 1400 },
              { description: 'Prints for the shop window', amount: 280 },
            ],
            total: 1680,
            status: 'paid',
            version: 2,
          },
          // Waits for its customer.
          {
            qb_id: 'I-884',
            invoice_number: '0991',
            date: days.day(-101),
            due_date: days.day(-71),
            qb_customer_id: 'C-31',
            qb_customer_name: 'Saltmarsh Ceramics',
            lines: [{ description: 'Catalogue of glazes', amount: 760 }],
            total: 760,
            status: 'overdue',
            version: 1,
          },
        ],
        payments: [
          {
            qb_payment_id: 'P-402',
            qb_invoice_id: 'I-655',
            date: `${lastYear}-12-22`,
            amount: 20,
            type: 'check',
            check_no: '2214',
            version: 1,
          },
          // Waits for its invoice.
          {
            qb_payment_id: 'P-409',
            qb_invoice_id: 'I-870',
            date: days.day(-92),
            amount: 1680,
            type: 'ach',
            check_no: null,
            version: 1,
          },
          // Pays no invoice.
          {
            qb_payment_id: 'P-413',
            qb_invoice_id: null,
            date: days.day(-60),
            amount: 75,
            type: 'check',
            check_no: '3310',
            version: 1,
          },
        ],
        expenses: [
          ...imported,
          spent('QB-5131', days.day(-2), 'Saltline Hosting', 'Backup storage', 24, { category: 'Hosting' }),
          spent('QB-5133', days.day(-1), null, 'PARKING HARBOR GARAGE 22', 12.5),
        ],
        billPayments: [
          spent('B-208', days.day(-16), 'Reedmace Illustration', 'Bill 31', 320, {
            category: 'Subcontractors',
            source_account: 'Operating checking',
            doc_number: 'Bill 31',
          }),
          spent('B-211', days.day(-8), 'Bayberry Print Room', 'Bill 1187', 95.4, {
            category: 'Printing',
            doc_number: 'Bill 1187',
          }),
        ],
        otherTransactions: {
          Check: [
            spent('K-301', days.day(-34), 'Harbour Street Studios', 'Studio rent', 850, {
              source_account: 'Operating checking',
              doc_number: '1204',
            }),
          ],
          Bill: [
            spent('L-31', days.day(-30), 'Reedmace Illustration', 'Trail signs', 320, { source_account: null }),
            spent('L-1187', days.day(-21), 'Bayberry Print Room', 'Cards', 95.4, { source_account: null }),
          ],
          JournalEntry: [],
        },
      },
    ],
    quickbooksSignIns: [],
  };
}

/**
 * The parent is the id of another account in the same list, as Software (71) lies under Operating
 * expenses (70). Without one the account stands at the top.
 */
export function account(
  id: string,
  name: string,
  account_type: string,
  account_sub_type: string,
  display_balance: number,
  parent_id: string | null = null,
): AccountBalance {
  return { id, name, parent_id, account_type, account_sub_type, display_balance };
}

function customer(qb_id: string, name: string, email: string, phone: string, address1: string) {
  // The demo customers share one town, so that calls give just the street.
  const place = { city: 'Portland', state: 'ME', zip: '04101', country: 'US' };
  return { qb_id, name, email, phone, address1, ...place, note: null, url: null };
}

/** Money that went out, by the company's card unless told. */
function spent(
  qb_id: string,
  date: string,
  vendor: string | null,
  note: string | null,
  amount: number,
  more: Partial<BookedExpense> = {},
): BookedExpense {
  // What a charge has unless told. A vendor or a category can be missing, as with the parking
  // charge QB-5133.
  const unknown = { category: null, source_account: 'Studio card', doc_number: null };
  // The order matters: what the caller gives comes last and wins, even when it is null. That is
  // how bills get no paying account instead of the studio card.
  return { qb_id, date, vendor, note, amount, version: 1, ...unknown, ...more };
}
