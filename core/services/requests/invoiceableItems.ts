import * as invoiceableItems from '../invoiceableItems.ts';
import { json, query, sends } from './sends.ts';

const item = {
  project_id: 'project-1',
  paid_amount: 0,
  description: 'Bolts & nuts',
  invoice_amount: 19.99,
  date: '2026-03-02',
  expense_id: 3,
};
const changed = { id: 5, invoice_amount: 19.99, paid_amount: 0, date: '2026-03-02', description: 'Bolts & nuts' };

export const requests = sends(invoiceableItems, {
  getInvoiceableItems: [[[], 'GET invoiceable_items']],
  addInvoiceableItem: [[[item], 'POST invoiceable_items', json({ item })]],
  getBillableExpenses: [
    [[], 'GET invoiceable_items/billable-expenses'],
    [['project-1'], 'GET invoiceable_items/billable-expenses', query({ project_id: 'project-1' })],
  ],
  updateInvoiceableItem: [[[changed], 'PUT invoiceable_items/5', json(changed)]],
  deleteInvoiceableItem: [[[5], 'DELETE invoiceable_items/5']],
});
