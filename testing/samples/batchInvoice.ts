import type { BatchPreviewClient } from '#core/records/batchInvoice.ts';
import { invoiceNumber } from './invoice.ts';

export const sampleBatchExpense = (id: number, amount: number): BatchPreviewClient['expenses'][number] => ({
  id,
  report_at: '2026-07-09',
  notes: `Expense ${id}`,
  source: null,
  amount,
});

/** A client with two timers, which is called by its id. */
export const sampleBatchClient = (
  client_id: string,
  timer_amount: number,
  fields: Partial<BatchPreviewClient> = {},
): BatchPreviewClient => ({
  client_id,
  client_name: client_id,
  billable_client_name: null,
  timer_count: 2,
  timer_amount,
  total_amount: timer_amount,
  next_invoice_id: invoiceNumber('1013'),
  expenses: [],
  recurring_items: [],
  ...fields,
});
