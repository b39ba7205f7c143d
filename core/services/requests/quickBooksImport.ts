import * as quickBooksImport from '../quickBooksImport.ts';
import { form, json, query, sends } from './sends.ts';

const customers = [
  { qb_id: '5', link_to: 'client-1' },
  {
    qb_id: '6',
    name: 'Bolts & Co',
    email: 'hello@bolts.test',
    phone: null,
    address1: '1 Mill Lane',
    city: 'York',
    state: null,
    zip: 'YO1',
    country: 'UK',
    note: null,
    url: null,
  },
];
const invoices = [
  {
    qb_id: '7',
    invoice_number: '1001',
    date: '2026-03-02',
    tallowmere_client_name: 'Bolts',
    qb_customer_name: 'Bolts & Co',
    total: 120.5,
    status: 'paid',
    customer_not_linked: false,
  },
];
const payments = [
  {
    qb_payment_id: '8',
    qb_invoice_id: '7',
    date: '2026-03-09',
    invoice_number: '1001',
    amount: 120.5,
    type: 'check',
    check_no: '77',
    invoice_not_imported: false,
  },
];
const charges = [{ qb_id: '9', date: '2026-03-02', vendor: 'Bolts & Co', note: null, amount: 19.99 }];

export const requests = sends(quickBooksImport, {
  previewQuickBooksCustomers: [[[], 'GET quickbooks/import/customers/preview']],
  commitQuickBooksCustomers: [[[customers], 'POST quickbooks/import/customers/commit', json({ rows: customers })]],
  previewQuickBooksInvoices: [[[], 'GET quickbooks/import/invoices/preview']],
  commitQuickBooksInvoices: [[[invoices], 'POST quickbooks/import/invoices/commit', json({ rows: invoices })]],
  previewQuickBooksPayments: [[[], 'GET quickbooks/import/payments/preview']],
  commitQuickBooksPayments: [[[payments], 'POST quickbooks/import/payments/commit', json({ rows: payments })]],
  previewQuickBooksExpenses: [
    [[], 'GET quickbooks/import/expenses/preview', query({ limit: '1000', cursor: '1' })],
    [
      [50, '2026-01-01', '2026-03-31', 51],
      'GET quickbooks/import/expenses/preview',
      query({ limit: '50', cursor: '51', since: '2026-01-01', until: '2026-03-31' }),
    ],
  ],
  commitQuickBooksExpenses: [[[charges], 'POST quickbooks/import/expenses/commit', json({ rows: charges })]],
  previewQuickBooksBillPayments: [
    [[], 'GET quickbooks/import/bill-payments/preview', query({ limit: '1000', cursor: '1' })],
    [
      [50, null, '2026-03-31', 51],
      'GET quickbooks/import/bill-payments/preview',
      query({ limit: '50', cursor: '51', until: '2026-03-31' }),
    ],
  ],
  commitQuickBooksBillPayments: [[[charges], 'POST quickbooks/import/bill-payments/commit', json({ rows: charges })]],
  backfillQuickBooksExpenses: [
    [[], 'POST quickbooks/import/expenses/backfill'],
    [
      [{ since: '2026-01-01', until: '2026-03-31' }],
      'POST quickbooks/import/expenses/backfill',
      form({ since: '2026-01-01', until: '2026-03-31' }),
    ],
  ],
});
