import * as clientPayments from '../clientPayments.ts';
import { json, query, sends } from './sends.ts';

const payment = {
  id: -1,
  client: { id: 'client-1', name: 'Bolts', color: null, client_company_id: 107 },
  client_id: 'client-1',
  amount: '120.50',
  type: 'check',
  check_no: '77',
  fee: null,
  payment_date: '2026-03-09',
  payment_note: '',
  applied_invoice_ids: [6, 7],
} as const;

export const requests = sends(clientPayments, {
  getClientPayments: [[[], 'GET client_payments']],
  saveClientPayment: [[[payment], 'POST client_payments', json(payment)]],
  getAppliedInvoicePayments: [[[-1], 'GET applied_invoice_payments', query({ id: '-1' })]],
  deleteClientPayment: [[[5], 'DELETE delete/client_payments/5']],
});
