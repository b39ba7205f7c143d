import { invoiceRow } from '#testing/samples/invoice.ts';
import * as expenses from '../expenses.ts';
import { form, json, query, sends } from './sends.ts';

export const requests = sends(expenses, {
  getExpenses: [
    [[{ status: 'all' }], 'GET expenses', query({ status: 'all' })],
    [
      [
        {
          status: 'unattached',
          source: 'manual',
          kind: 'all',
          from: '2026-03-01',
          to: '2026-03-31',
          q: 'Bolts & nuts',
          qb_category: 'Office',
          category: '4',
          min_amount: '0',
          max_amount: '99.5',
          sort: 'date',
          limit: 200,
          offset: 0,
        },
      ],
      'GET expenses',
      query({
        status: 'unattached',
        source: 'manual',
        kind: 'all',
        from: '2026-03-01',
        to: '2026-03-31',
        q: 'Bolts & nuts',
        qb_category: 'Office',
        category: '4',
        min_amount: '0',
        max_amount: '99.5',
        sort: 'date',
        limit: '200',
        offset: '0',
      }),
    ],
  ],
  createExpense: [
    [
      [
        {
          expense: 19.99,
          notes: 'Bolts & nuts',
          report_at: '2026-03-02',
          project_id: 'project-1',
          client_id: 'client-1',
          is_paid: false,
        },
      ],
      'POST expenses',
      form({
        expense: '19.99',
        notes: 'Bolts & nuts',
        report_at: '2026-03-02',
        project_id: 'project-1',
        client_id: 'client-1',
        is_paid: 'false',
      }),
    ],
    [
      [{ expense: 5, notes: '', report_at: '2026-03-02', is_paid: true }],
      'POST expenses',
      form({ expense: '5', notes: '', report_at: '2026-03-02', is_paid: 'true' }),
    ],
  ],
  updateExpense: [
    [[3, { category_id: 'new:Travel & food' }], 'PATCH expenses/3', form({ category_id: 'new:Travel & food' })],
    [[3, { category_id: '' }], 'PATCH expenses/3', form({ category_id: '' })],
    [
      [3, { project_id: 'project-1', client_id: 'client-1' }],
      'PATCH expenses/3',
      form({ project_id: 'project-1', client_id: 'client-1' }),
    ],
    [[3, { kind: 'pass_through' }], 'PATCH expenses/3', form({ kind: 'pass_through' })],
    [[3, { notes: '' }], 'PATCH expenses/3', form({ notes: '' })],
  ],
  bulkAssignExpenses: [
    [
      [[3, 4], { project_id: 'project-1', client_id: 'client-1' }],
      'POST expenses/bulk-assign',
      form({ 'ids[]': ['3', '4'], project_id: 'project-1', client_id: 'client-1' }),
    ],
    [[[3], { kind: 'labor' }], 'POST expenses/bulk-assign', form({ 'ids[]': ['3'], kind: 'labor' })],
  ],
  deleteExpense: [[[3], 'DELETE expenses/3']],
  splitExpense: [
    [
      [
        3,
        [
          { expense: 10.01, invoice_amount: 0, project_id: 'project-1', client_id: 'client-1', notes: 'Half' },
          { expense: 9.98 },
        ],
      ],
      'POST expenses/3/split',
      json({
        splits: [
          { expense: 10.01, invoice_amount: 0, project_id: 'project-1', client_id: 'client-1', notes: 'Half' },
          { expense: 9.98 },
        ],
      }),
    ],
  ],
  getExpenseCategories: [[[], 'GET expense-categories']],
  acceptExpenseCategory: [[[3], 'POST expenses/3/accept-category']],
  bulkAcceptExpenseCategories: [[[[3, 4]], 'POST expenses/bulk-accept-category', json({ ids: ['3', '4'] })]],
  saveExpenseAsRule: [[[3], 'POST expenses/3/save-as-rule']],
  getCandidateInvoices: [
    [[3], 'GET expenses/3/candidate-invoices'],
    [
      [3, undefined, { invoice: invoiceRow(8), amount: 20, description: 'Bolts & nuts' }],
      'GET expenses/3/candidate-invoices',
      query({ invoice: '8', amount: '20', description: 'Bolts & nuts' }),
    ],
  ],
  addExpenseToInvoice: [
    [[3, invoiceRow(8)], 'POST expenses/3/add-to-invoice/8'],
    [
      [3, invoiceRow(8), 0, { raise_total: true, description: 'Bolts & nuts' }],
      'POST expenses/3/add-to-invoice/8',
      form({ amount: '0', raise_total: 'true', description: 'Bolts & nuts' }),
    ],
  ],
  getExpenseAmortization: [[[3], 'GET expenses/3/amortization']],
});
