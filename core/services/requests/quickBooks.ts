import { invoiceNumber } from '#testing/samples/invoice.ts';
import * as quickBooks from '../quickBooks.ts';
import { form, json, query, sends } from './sends.ts';

const mappings = { labor: { id: '61', name: 'Payroll' }, owner_draw: { id: '7', name: 'Draws' } };

export const requests = sends(quickBooks, {
  getQuickBooksStatus: [[[], 'GET quickbooks/status']],
  connectQuickBooks: [[[], 'POST quickbooks/connect']],
  disconnectQuickBooks: [[[], 'POST quickbooks/disconnect']],
  syncInvoiceToQuickBooks: [
    [[invoiceNumber('1001'), 'task'], 'POST quickbooks/sync-invoice/1001', form({ mode: 'task' })],
  ],
  syncQuickBooks: [[[], 'POST quickbooks/sync']],
  diagnoseQuickBooksTransaction: [
    [[{}], 'GET quickbooks/diagnose-transaction', query({ days: '3' })],
    [[{ amount: '' }], 'GET quickbooks/diagnose-transaction', query({ days: '3' })],
    [
      [{ date: '2026-03-02', amount: 0, vendor: 'Bolts & nuts', days: 10 }],
      'GET quickbooks/diagnose-transaction',
      query({ days: '10', date: '2026-03-02', amount: '0', vendor: 'Bolts & nuts' }),
    ],
  ],
  getQuickBooksAccounts: [[[], 'GET quickbooks/accounts']],
  getExpenseMappings: [[[], 'GET quickbooks/expense-mappings']],
  saveExpenseMappings: [[[mappings], 'PUT quickbooks/expense-mappings', json({ mappings })]],
  pushExpenseToQuickBooks: [[[3], 'POST expenses/3/push-to-quickbooks', json({})]],
  syncAccountBalances: [[[], 'POST quickbooks/account-balances/sync', json({})]],
  getAccountBalances: [[[], 'GET quickbooks/account-balances']],
});
