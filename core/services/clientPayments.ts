import { api } from '../api/ApiClient.ts';
import { jsonBody } from '../api/jsonBody.ts';
import { apiPath } from '../lib/apiPath.ts';
import { exactAmounts } from '../lib/exactAmounts.ts';
import { mapObjects } from '../lib/mapObjects.ts';
import type { Amount } from '../records/amount.ts';
import type { Client } from '../records/client.ts';
import type { ClientPayment, InvoicePayment } from '../records/invoice.ts';
import type { ServiceResult } from '../records/result.ts';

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

export async function getClientPayments(): Promise<ServiceResult<{ client_payments: ClientPayment[] }>> {
  const answer = await api.get<{ client_payments: ClientPayment[] }>('client_payments');
  return answer.success ? { ...answer, client_payments: mapObjects(answer.client_payments, exactPayment) } : answer;
}

export async function saveClientPayment(
  payment: ClientPaymentForm,
): Promise<ServiceResult<{ new_client_payment?: ClientPayment }>> {
  const answer = await api.post<{ new_client_payment?: ClientPayment }>('client_payments', payment, jsonBody);
  if (!answer.success || !answer.new_client_payment) return answer;
  return { ...answer, new_client_payment: exactPayment(answer.new_client_payment) };
}

/** The invoice payments that a client payment was spread into. */
export function getAppliedInvoicePayments(clientPaymentId: ClientPayment['id']) {
  return api
    .get<{ invoice_payments: InvoicePayment[] }>('applied_invoice_payments', { id: clientPaymentId })
    .then(exactAmounts);
}

/** Deletes a client payment with all that it was spread into. */
export function deleteClientPayment(id: ClientPayment['id']) {
  return api.delete(apiPath`delete/client_payments/${id}`);
}

/** Its whole sum stays text, as people edit it. */
function exactPayment(payment: ClientPayment): ClientPayment {
  return { ...exactAmounts(payment), amount: payment.amount };
}
