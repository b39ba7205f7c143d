import { api } from '../api/ApiClient.ts';
import { jsonBody } from '../api/jsonBody.ts';
import { apiPath } from '../lib/apiPath.ts';
import type { Amount } from '../records/amount.ts';
import { type InvoicePayment, invoicePayment } from '../records/invoice.ts';
import type { ServiceResult } from '../records/result.ts';

/** Amounts may be texts as typed. */
interface PaymentForm extends Pick<InvoicePayment, 'type' | 'check_no' | 'check_date'> {
  readonly amount: Amount;
  readonly fee: Amount | null;
  readonly note?: string | null;
}

export type NewInvoicePayment = PaymentForm & Pick<InvoicePayment, 'invoice_id'>;
export type EditedInvoicePayment = PaymentForm & Pick<InvoicePayment, 'id'>;

export function addInvoicePayment(payment: NewInvoicePayment) {
  return api.expecting({ invoice_payments: invoicePayment }).post('invoice_payments', payment, jsonBody);
}

export function updateInvoicePayment(payment: EditedInvoicePayment) {
  return api
    .expecting({ invoice_payments: invoicePayment })
    .put(apiPath`invoice_payments/update/${payment.id}`, payment, jsonBody);
}

export function deleteInvoicePayment(id: InvoicePayment['id']) {
  return api.delete(apiPath`invoice_payments/${id}`);
}

/** Saves the payments of a client (its `client_company_id`, else its `id`), or of all for an empty text, as a file. */
export function downloadInvoicePayments(client: number | string): Promise<ServiceResult> {
  return api.downloadInvoicePaymentsCsv(client);
}
