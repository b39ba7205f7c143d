/*
 * Builds the accounting records of the demo: one QuickBooks connection of the agency, with its
 * accounts, and the customers, invoices, payments and expenses on its side. Dates are counted back
 * from the given days, so the data keeps its age whenever the demo is made. The records refer to
 * each other by id, and some of those references deliberately lead nowhere yet, so that there are
 * both matched and unmatched cases to work with.
 */
import type { AccountBalance } from '#core/records/accounting.ts';
import type { Days } from '../../daysFrom.ts';
import { AGENCY, clientId } from '../../demoIds.ts';
import type { AccountingRecords } from './accountingRecords.ts';

/**
 * The ids tie the lists together. C-12 is linked to a client, so invoice I-870 has an owner here,
 * while C-31 of invoice I-884 has no link. Payment P-409 covers the whole 1680 of I-870, 28 days
 * after its date; P-402 names I-655, which isn't in the list of invoices. Changing an id means
 * changing it wherever it is referred to.
 */
export function demoAccounting(days: Days): AccountingRecords {
  // Each mapping repeats the id and the name of an account, so renaming an account takes a change
  // in both places. Account 80 is mapped for resale although pulledAccounts lacks it. The ids of
  // the waiting expenses, QB-5131 and QB-5133, belong to no expense in demoExpenses.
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
        // One account is new since.
        pulledAccounts: ['35', '36', '41', '52', '57', '70', '71', '74', '91'],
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
        customers: [
          customer('C-31', 'Saltmarsh Ceramics', 'orders@saltmarsh.demo.test', '(207) 555-0164', '4 Kiln Lane'),
          // The name of a client that we have already.
          customer('C-33', 'Juniper Press', 'accounts@juniper.demo.test', '(207) 555-0137', '61 Canal Street'),
        ],
        invoices: [
          {
            qb_id: 'I-870',
            invoice_number: '0987',
            date: days.day(-120),
            qb_customer_id: 'C-12',
            qb_customer_name: 'Kestrel Outdoors',
            total: 1680,
            status: 'paid',
          },
          // Waits for its customer.
          {
            qb_id: 'I-884',
            invoice_number: '0991',
            date: days.day(-101),
            qb_customer_id: 'C-31',
            qb_customer_name: 'Saltmarsh Ceramics',
            total: 760,
            status: 'overdue',
          },
        ],
        payments: [
          {
            qb_payment_id: 'P-402',
            qb_invoice_id: 'I-655',
            date: days.day(-97),
            amount: 20,
            type: 'check',
            check_no: '2207',
          },
          // Waits for its invoice.
          {
            qb_payment_id: 'P-409',
            qb_invoice_id: 'I-870',
            date: days.day(-92),
            amount: 1680,
            type: 'ach',
            check_no: null,
          },
        ],
        expenses: [
          { qb_id: 'QB-5131', date: days.day(-2), vendor: 'Saltline Hosting', note: 'Backup storage', amount: 24 },
          { qb_id: 'QB-5133', date: days.day(-1), vendor: null, note: 'PARKING HARBOR GARAGE 22', amount: 12.5 },
        ],
        billPayments: [
          { qb_id: 'B-208', date: days.day(-16), vendor: 'Reedmace Illustration', note: 'Bill 31', amount: 320 },
          { qb_id: 'B-211', date: days.day(-8), vendor: 'Bayberry Print Room', note: 'Bill 1187', amount: 95.4 },
        ],
      },
    ],
    quickbooksSignIns: [],
  };
}

/**
 * The parent comes last because few accounts have one: Software passes '70' and so sits below
 * Operating expenses, and the others get null.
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
  // The customers share one town, so that a caller gives just the street.
  const place = { city: 'Portland', state: 'ME', zip: '04101', country: 'US' };
  return { qb_id, name, email, phone, address1, ...place, note: null, url: null };
}
