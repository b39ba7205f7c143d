import { findMoneyError, readAmount } from '#core/lib/money.ts';
import type { PaymentMethod } from '#core/records/invoice.ts';
import type { TimesheetPayment } from '#core/records/timesheetPayment.ts';
import type { EditedPayment } from '#core/services/workerPayments.ts';
import type { FieldErrors } from '#ui/forms/fieldErrors.ts';
import type { FormPart } from '#ui/forms/formChanges.ts';
import { amountText, findPaidError } from './paymentForm.ts';

/** What can be corrected of a payment, as it is typed. */
export interface PaymentEdit extends Pick<TimesheetPayment, 'status' | 'company_user_id'> {
  readonly type: PaymentMethod;
  readonly check_no: string;
  readonly amount: string;
  readonly left_amount: string;
  readonly fee: string;
  readonly payed_at: string;
}

export const EDIT_PARTS: readonly FormPart<PaymentEdit>[] = [
  { label: 'Type', fields: ['type'] },
  { label: 'Number', fields: ['check_no'] },
  { label: 'Amount', fields: ['amount'] },
  { label: 'Left Amount', fields: ['left_amount'] },
  { label: 'Fee', fields: ['fee'] },
  { label: 'Payment Date', fields: ['payed_at'] },
  { label: 'User', fields: ['company_user_id'], words: () => '' },
  { label: 'Status', fields: ['status'] },
];

export const toEdit = (payment: TimesheetPayment): PaymentEdit => ({
  type: payment.type || 'check',
  check_no: payment.check_no ?? '',
  amount: amountText(payment.amount),
  left_amount: amountText(payment.left_amount),
  fee: amountText(payment.fee),
  payed_at: payment.payed_at ?? '',
  company_user_id: payment.company_user_id,
  status: payment.status,
});

/** What is wrong with the fields that were typed into. */
export function findEditErrors({ amount, left_amount, fee }: Partial<PaymentEdit>): FieldErrors {
  return {
    amount: amount === undefined ? undefined : findPaidError(amount, 0),
    left_amount: findMoneyError(left_amount ?? ''),
    fee: findMoneyError(fee ?? ''),
  };
}

/** The payment with what was typed laid over it, as it is sent. */
export function withEdit(payment: TimesheetPayment, typed: Partial<PaymentEdit>): EditedPayment {
  const { id, type, check_no, amount, left_amount, fee, payed_at, status } = { ...payment, ...typed };
  return {
    id,
    type: type || 'check',
    check_no: check_no?.trim() ?? null,
    amount: dollars(amount) ?? 0,
    left_amount: dollars(left_amount) ?? 0,
    fee: dollars(fee),
    payed_at: payed_at || null,
    status,
    ...(typed.company_user_id && { company_user_id: typed.company_user_id }),
  };
}

const dollars = (amount: string | number | null) =>
  typeof amount === 'string' ? (readAmount(amount) ?? null) : amount;
