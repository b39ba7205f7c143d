import { api } from '../api/ApiClient.ts';
import { jsonBody } from '../api/jsonBody.ts';
import { apiPath } from '../lib/apiPath.ts';
import type { Amount } from '../records/amount.ts';
import type { Client } from '../records/client.ts';
import { type ClientPayment, clientPayment, type InvoicePayment, invoicePayment } from '../records/invoice.ts';
import { list, maybe } from '../records/record.ts';

export interface ClientPaymentForm extends Pick<ClientPayment, 'id' | 'client' | 'type' | 'check_no' | 'payment_date'> {
  /** -1 for a new one. */
  readonly id: number;
  /** The part that is applied to no invoice yet. */
  readonly amount: string;
  readonly fee: Amount | null;
  readonly payment_note?: string | null;
  readonly client_id: Client['id'];
  /** The invoice payments that it was spread into. */
  readonly applied_invoice_ids: readonly InvoicePayment['id'][];
}

export function getClientPayments(signal?: AbortSignal) {
  return api.expecting({ client_payments: list(clientPayment) }).get('client_payments', {}, signal);
}

export function saveClientPayment(payment: ClientPaymentForm) {
  return api.expecting({ new_client_payment: maybe(clientPayment) }).post('client_payments', payment, jsonBody);
}

/** The invoice payments that a client payment was spread into. */
export function getAppliedInvoicePayments(clientPaymentId: ClientPayment['id'], signal?: AbortSignal) {
  return api
    .expecting({ invoice_payments: list(invoicePayment) })
    .get('applied_invoice_payments', { id: clientPaymentId }, signal);
}

/** Deletes a client payment with all that it was spread into. */
export function deleteClientPayment(id: ClientPayment['id']) {
  return api.delete(apiPath`delete/client_payments/${id}`);
}
