import { findMoneyError, readAmount, roundToCents } from '#core/lib/money.ts';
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

/** What was typed as `toEdit` writes it: another notation is no change, and a stored one is known again. */
export function tidyEdit({ check_no, amount, left_amount, fee, ...typed }: Partial<PaymentEdit>): Partial<PaymentEdit> {
  const tidy = (text: string) => amountText(readAmount(text) ?? null);
  return {
    ...typed,
    ...(check_no !== undefined && { check_no: check_no.trim() }),
    ...(amount !== undefined && { amount: tidy(amount) }),
    ...(left_amount !== undefined && { left_amount: tidy(left_amount) }),
    ...(fee !== undefined && { fee: tidy(fee) }),
  };
}

/** What is wrong with the fields that were typed into. */
export function findEditErrors({ amount, left_amount, fee }: Partial<PaymentEdit>): FieldErrors {
  return {
    amount: amount === undefined ? undefined : findPaidError(amount, 0),
    left_amount: findMoneyError(left_amount ?? ''),
    fee: findMoneyError(fee ?? ''),
  };
}

/** What is left and the status say the same, whichever of them is typed. */
export function withSameStatus(payment: TimesheetPayment, typed: Partial<PaymentEdit>): Partial<PaymentEdit> {
  if (typed.status === 'PAID') return { ...typed, left_amount: '0' };
  if (typed.status) return { ...typed, left_amount: amountText(payment.left_amount || untransferred(payment)) };
  if (typed.left_amount === undefined) return typed;
  return { ...typed, status: statusFor(readAmount(typed.left_amount)) };
}

/** The payment with what was typed laid over it, as it is sent. What is left follows the amount unless it was typed, too. */
export function withEdit(payment: TimesheetPayment, typed: Partial<PaymentEdit>): EditedPayment {
  const amount = typed.amount === undefined ? payment.amount : readAmount(typed.amount)!;
  const left = typed.left_amount === undefined ? leftOf(payment, amount) : (readAmount(typed.left_amount) ?? 0);
  return {
    id: payment.id,
    type: typed.type ?? payment.type ?? 'check',
    check_no: typed.check_no ?? payment.check_no,
    amount: amount ?? 0,
    left_amount: left,
    fee: typed.fee === undefined ? payment.fee : (readAmount(typed.fee) ?? null),
    payed_at: (typed.payed_at ?? payment.payed_at) || null,
    status: typed.status ?? (left === payment.left_amount ? payment.status : statusFor(left)),
    ...(typed.company_user_id && { company_user_id: typed.company_user_id }),
  };
}

/** The form with what follows from what was typed. */
export function shownEdit(payment: TimesheetPayment, typed: Partial<PaymentEdit>): PaymentEdit {
  const { left_amount, status } = withEdit(payment, typed);
  return { ...toEdit(payment), left_amount: amountText(Number(left_amount)), status, ...typed };
}

const statusFor = (left: number | undefined) => (Number(left) > 0 ? 'UNPAID' : 'PAID');

function leftOf(payment: TimesheetPayment, amount: number | null): number {
  const left = payment.left_amount ?? 0;
  const wasPaidWhole = payment.status === 'PAID' && payment.timesheet_payments.length === 0;
  return wasPaidWhole ? left : Math.max(0, roundToCents(left + (amount ?? 0) - (payment.amount ?? 0)));
}

/** What no transaction has paid. */
const untransferred = ({ amount, timesheet_payments }: TimesheetPayment) =>
  timesheet_payments.reduce((rest, transaction) => roundToCents(rest - (transaction.amount ?? 0)), amount ?? 0);
