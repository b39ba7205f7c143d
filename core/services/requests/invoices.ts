import { invoiceNumber, invoiceRow } from '#testing/samples/invoice.ts';
import * as invoices from '../invoices.ts';
import { form, json, query, sends } from './sends.ts';

const row = invoiceRow(8);
const number = invoiceNumber('1001');
const selected = {
  invoice_id: number,
  timers: [4, 5],
  contract_groups: [{ contract_id: 2, timer_ids: [6] }],
  start: '2026-03-01',
  end: null,
  raise_total: true,
};

export const requests = sends(invoices, {
  listInvoices: [
    [
      [
        'all',
        3,
        107,
        ['open', 'sent'],
        2,
        50,
        'invoice_id',
        'asc',
        'Bolts & nuts',
        99.5,
        'less',
        undefined,
        'project-1',
      ],
      'GET invoices',
      query({
        tab: 'all',
        month: '3',
        client: '107',
        'status[]': ['open', 'sent'],
        page: '2',
        pageSize: '50',
        sort: 'invoice_id',
        order: 'asc',
        search: 'Bolts & nuts',
        amount: '99.5',
        compare: 'less',
        project: 'project-1',
      }),
    ],
    [
      ['all', 0, '', [], 0, 10, 'created_at', 'desc', '', '', 'greater'],
      'GET invoices',
      query({
        tab: 'all',
        month: '0',
        client: '',
        status: '',
        page: '0',
        pageSize: '10',
        sort: 'created_at',
        order: 'desc',
        search: '',
        amount: '',
        compare: 'greater',
      }),
    ],
  ],
  getInvoiceSummary: [
    [
      [],
      'GET invoice_summary',
      query({ page: '0', pageSize: '10', sort: 'created_at', sortOrder: 'desc', search: '', client: '' }),
    ],
    [
      [1, 20, 'name', 'asc', 'Bolts & nuts', 'client-1'],
      'GET invoice_summary',
      query({ page: '1', pageSize: '20', sort: 'name', sortOrder: 'asc', search: 'Bolts & nuts', client: 'client-1' }),
    ],
  ],
  getInvoiceGraphData: [
    [
      [{ startDate: '2026-01-01', endDate: '2026-03-31' }],
      'GET invoice_graph_data',
      query({ startDate: '2026-01-01', endDate: '2026-03-31' }),
    ],
  ],
  getInvoice: [
    [[number], 'GET invoice/1001', query({ type: 'json' })],
    [['a/b c', true], 'GET temporary_invoice/a%2Fb%20c', query({ type: 'json' })],
  ],
  getTaskInvoice: [[[number], 'GET task_invoice/1001', query({ type: 'json' })]],
  getInvoiceByToken: [[['a/b c'], 'GET invoice_token/a%2Fb%20c', query({ type: 'json' })]],
  createInvoice: [
    [[{ client: 'client-1', ...selected }], 'POST invoice/create', json({ client: 'client-1', ...selected })],
  ],
  getNextInvoiceId: [[[], 'POST get_invoice_id']],
  addTimersToInvoice: [[[selected], 'POST invoice/add-timers/1001', json(selected)]],
  updateInvoice: [
    [[{ id: row, status: 'voided' }], 'PUT invoices/8', json({ id: 8, status: 'voided' })],
    [
      [{ id: row, service_fee_percent: null, service_fee_flat: 0, service_fee_amount: null, total: 120.5 }],
      'PUT invoices/8',
      json({ id: 8, service_fee_percent: null, service_fee_flat: 0, service_fee_amount: null, total: 120.5 }),
    ],
    [
      [{ id: row, date: '2026-03-31', start_date: '2026-03-01', end_date: null, total_locked: false }],
      'PUT invoices/8',
      json({ id: 8, date: '2026-03-31', start_date: '2026-03-01', end_date: null, total_locked: false }),
    ],
  ],
  setInvoiceNote: [
    [[row, 'Yes & no'], 'PATCH invoices/8', json({ attribute: 'note', value: 'Yes & no' })],
    [[row, ''], 'PATCH invoices/8', json({ attribute: 'note', value: '' })],
  ],
  saveInvoice: [[[row, { display_mode: 'task' }], 'POST invoice/8/save', json({ display_mode: 'task' })]],
  syncInvoiceTotal: [[[row, 0], 'PUT invoice/8/sync-total', form({ total: '0' })]],
  lockInvoice: [
    [[row, true], 'PUT invoice_lock/8/1'],
    [[row, false], 'PUT invoice_lock/8/0'],
  ],
  sendInvoice: [
    [
      [
        number,
        'pay+1@bolts.test',
        ['ann@demo.test', 'bo@demo.test'],
        'Invoice & thanks',
        '<p>Hello</p>',
        'Ann Lee',
        'a/1001.pdf',
        'open',
      ],
      'POST invoices/1001/send',
      form({
        clientEmail: 'pay+1@bolts.test',
        'ccedEmails[]': ['ann@demo.test', 'bo@demo.test'],
        subject: 'Invoice & thanks',
        bodyText: '<p>Hello</p>',
        senderName: 'Ann Lee',
        fileName: 'a/1001.pdf',
        status: 'open',
      }),
    ],
    [
      [number, 'pay@bolts.test', [], 'Invoice', '', 'Ann', 'a/1001.pdf', 'sent'],
      'POST invoices/1001/send',
      form({
        clientEmail: 'pay@bolts.test',
        ccedEmails: '',
        subject: 'Invoice',
        bodyText: '',
        senderName: 'Ann',
        fileName: 'a/1001.pdf',
        status: 'sent',
      }),
    ],
  ],
  deleteInvoice: [[[row], 'DELETE invoices/8']],
});
