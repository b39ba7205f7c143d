import { api } from '../api/ApiClient.ts';
import { jsonBody } from '../api/jsonBody.ts';
import { longJob } from '../api/longJob.ts';
import {
  type BatchPreview,
  batchPreviewClient,
  type BatchResult,
  batchTotals,
  fullyAmortizedAlert,
  timersBeside,
} from '../records/batchInvoice.ts';
import type { Client } from '../records/client.ts';
import type { Expense } from '../records/expense.ts';
import type { RecurringItem } from '../records/invoice.ts';
import { answer, list, maybe, needed } from '../records/record.ts';

const preview = answer<BatchPreview>({
  from: '',
  to: '',
  next_invoice_id_start: needed,
  clients: list(batchPreviewClient),
  earlier_timers: maybe(timersBeside),
  later_timers: maybe(timersBeside),
});
// The invoices are there, whatever else the answer lacks.
const result = answer<BatchResult>({
  totals: maybe(batchTotals),
  fully_amortized_alerts: maybe(list(fullyAmortizedAlert)),
});

/** What a period has to bill for each client. Days are "YYYY-MM-DD"; an empty one leaves that end open. */
export function batchInvoicePreview(from: string, to: string, signal?: AbortSignal) {
  const period = { ...(from && { from }), ...(to && { to }) };
  return api.expecting(preview).get('invoices/batch/preview', period, signal);
}

/** Makes an invoice for each of the clients. */
export function batchInvoiceCreate(
  from: string,
  to: string,
  clientIds: readonly Client['id'][],
  expenseIdsByClient?: Readonly<Record<Client['id'], readonly Expense['id'][]>>,
  recurringIdsByClient?: Readonly<Record<Client['id'], readonly RecurringItem['id'][]>>,
) {
  const batch = {
    from,
    to,
    client_ids: clientIds,
    ...(expenseIdsByClient && { expense_ids_by_client: expenseIdsByClient }),
    ...(recurringIdsByClient && { recurring_ids_by_client: recurringIdsByClient }),
  };
  return api.expecting(result).post('invoices/batch/create', batch, jsonBody, longJob());
}
