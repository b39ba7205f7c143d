import { api } from '../api/ApiClient.ts';
import { jsonBody } from '../api/jsonBody.ts';
import { apiPath } from '../lib/apiPath.ts';
import type { Amount } from '../records/amount.ts';
import type { PaymentMethod } from '../records/invoice.ts';
import type { CompanyUser } from '../records/person.ts';
import { amount, list, neededNumber, record } from '../records/record.ts';
import type { Timer } from '../records/timer.ts';
import { type TimesheetPayment, timesheetPayment, type TimesheetTransaction } from '../records/timesheetPayment.ts';

/** Amounts may be texts as typed. */
interface Transfer {
  readonly type: PaymentMethod;
  /** Number of the check, or the transaction's id. */
  readonly check_no: string;
  readonly amount: Amount;
  readonly fee: Amount | null;
  readonly detail: string;
}

interface PaidPart {
  /** What is paid now, when that is not the whole amount. */
  readonly amount_to_send?: number;
}

export interface TransferDetails extends Transfer, PaidPart {
  /** "YYYY-MM-DD". */
  readonly payed_at: string;
}

/** How timers were paid, or that nobody wrote it down. */
export type PaymentDetails =
  | TransferDetails
  | (PaidPart & { readonly amount: Amount; readonly skip_payment_info: true });

/** Pays a part of what is left of a payment. */
export interface NewTransaction extends Transfer {
  /** "YYYY-MM-DD". */
  readonly paid_at: string;
}

export interface EditedPayment extends Pick<TimesheetPayment, 'id' | 'type' | 'check_no' | 'payed_at' | 'status'> {
  readonly amount: Amount;
  readonly left_amount: Amount;
  readonly fee: Amount | null;
  readonly company_user_id?: CompanyUser['id'];
}

export function markTimersPaid(timers: readonly Timer['id'][], paymentData: PaymentDetails) {
  return api.post('timers/markpaid', { timers, paymentData }, jsonBody);
}

export function markTimersUnpaid(timers: readonly Timer['id'][]) {
  return api.post('timers/markunpaid', { timers }, jsonBody);
}

export function updatePayment(payment: EditedPayment) {
  return api.expecting({ payments: timesheetPayment }).put(apiPath`payments/${payment.id}`, payment, jsonBody);
}

export function deletePayment(id: TimesheetPayment['id']) {
  return api.delete(apiPath`payments/${id}`);
}

export function addTimesheetPayment(paymentId: TimesheetPayment['id'], transaction: NewTransaction) {
  return api
    .expecting({ payment: timesheetPayment })
    .post(apiPath`payments/${paymentId}/timesheet-payments`, transaction, jsonBody);
}

/** Deletes a transaction of a payment. */
export function deleteTimesheetPayment(id: TimesheetTransaction['id']) {
  return api.expecting({ payment: timesheetPayment }).delete(apiPath`timesheet-payments/${id}`);
}

/** What one payment of a period came to, and what of it is still owed. */
export type PayLogEntry = Pick<
  TimesheetPayment,
  'company_user_id' | 'amount' | 'left_amount' | 'payed_at' | 'created_at'
>;

const payLogEntry = record<PayLogEntry>({
  company_user_id: neededNumber,
  amount,
  left_amount: amount,
  created_at: '',
});

/** The payments of a period, both days included. */
export function getPayLog(startDay: string, endDay: string, signal?: AbortSignal) {
  return api.expecting({ logs: list(payLogEntry) }).get('get_pay_log', { startDay, endDay }, signal);
}
