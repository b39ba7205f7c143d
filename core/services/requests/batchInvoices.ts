/*
 * Pairs calls of the `batchInvoices` service with the requests they should send.
 */
import * as batchInvoices from '../batchInvoices.ts';
import { json, query, sends } from './sends.ts';

const batch = { from: '2026-02-01', to: '2026-02-28', client_ids: ['client-1'] };

/**
 * An empty `from` drops out of the query. The maps by client are expected only when given, and a
 * client's empty list stays in the body.
 */
export const requests = sends(batchInvoices, {
  batchInvoicePreview: [
    [['2026-02-01', '2026-02-28'], 'GET invoices/batch/preview', query({ from: '2026-02-01', to: '2026-02-28' })],
    [['', '2026-02-28'], 'GET invoices/batch/preview', query({ to: '2026-02-28' })],
  ],
  batchInvoiceCreate: [
    [[batch.from, batch.to, batch.client_ids], 'POST invoices/batch/create', json(batch)],
    [
      [batch.from, batch.to, batch.client_ids, { 'client-1': [] }, { 'client-1': [4, 5] }],
      'POST invoices/batch/create',
      json({ ...batch, expense_ids_by_client: { 'client-1': [] }, recurring_ids_by_client: { 'client-1': [4, 5] } }),
    ],
  ],
});
