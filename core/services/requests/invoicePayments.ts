import { invoiceNumber } from '#testing/samples/invoice.ts';
import * as invoicePayments from '../invoicePayments.ts';
import { json, query, sends } from './sends.ts';

const payment = {
  invoice_id: invoiceNumber('1001'),
  amount: 120.5,
  fee: 0,
  check_no: '77',
  check_date: '2026-03-09',
  type: 'check',
  note: 'Yes & no',
} as const;
const changed = {
  id: 6,
  amount: 120.5,
  fee: null,
  check_no: null,
  check_date: '2026-03-09',
  type: 'ach',
} as const;

export const requests = sends(invoicePayments, {
  addInvoicePayment: [[[payment], 'POST invoice_payments', json(payment)]],
  updateInvoicePayment: [[[changed], 'PUT invoice_payments/update/6', json(changed)]],
  deleteInvoicePayment: [[[6], 'DELETE invoice_payments/6']],
  downloadInvoicePayments: [
    [[107], 'GET invoice_payments/csv', query({ client: '107' })],
    [[''], 'GET invoice_payments/csv', query({ client: '' })],
  ],
});
