import { findMoneyError, NO_AMOUNT, readAmount, roundToCents } from '#core/lib/money.ts';
import { dayIn } from '#core/lib/time.ts';
import type { PaymentMethod } from '#core/records/invoice.ts';
import type { TransferDetails } from '#core/services/workerPayments.ts';
import type { FieldErrors } from '#ui/forms/fieldErrors.ts';
import type { FormPart } from '#ui/forms/formChanges.ts';

/** How somebody is paid, as it is typed. */
export interface PaymentForm {
  readonly type: PaymentMethod;
  readonly check_no: string;
  readonly amount: string;
  /** Empty when the whole amount is sent. */
  readonly amount_to_send: string;
  readonly fee: string;
  /** "YYYY-MM-DD". */
  readonly payed_at: string;
  readonly detail: string;
}

export const PAYMENT_PARTS: readonly FormPart<PaymentForm>[] = [
  { label: 'Payment Type', fields: ['type'] },
  { label: 'Number', fields: ['check_no'] },
  { label: 'Amount', fields: ['amount'] },
  { label: 'Amount to send', fields: ['amount_to_send'] },
  { label: 'Fee', fields: ['fee'] },
  { label: 'Date', fields: ['payed_at'] },
  { label: 'Detail', fields: ['detail'] },
];

export const newPaymentForm = (owed: number): PaymentForm => ({
  type: 'other',
  check_no: '',
  amount: amountText(owed),
  amount_to_send: '',
  fee: '0',
  payed_at: dayIn(0),
  detail: '',
});

/** A known amount as it stands in a field: "87.50", and "0". */
export const amountText = (dollars: number | null) => (dollars ? roundToCents(dollars).toFixed(2) : '0');

/** What is wrong with an amount that is paid where `owed` dollars are. */
export function findPaidError(typed: string, owed: number): string | undefined {
  const amount = readAmount(typed);
  if (amount === undefined) return NO_AMOUNT;
  return findMoneyError(typed) ?? (amount === 0 && owed > 0 ? 'Enter an amount above 0.' : undefined);
}

export function findPaymentErrors(form: PaymentForm, owed: number): FieldErrors {
  const isTooMuch = Number(readAmount(form.amount_to_send)) > Number(readAmount(form.amount));
  return {
    amount: findPaidError(form.amount, owed),
    amount_to_send: findMoneyError(form.amount_to_send) ?? (isTooMuch ? 'This is more than the amount.' : undefined),
    fee: findMoneyError(form.fee),
  };
}

/** The form where what was typed is paid now, and the rest of what was earned later. */
export const withRestLater = (form: PaymentForm, earned: number): PaymentForm => ({
  ...form,
  amount: amountText(earned),
  amount_to_send: form.amount_to_send.trim() || form.amount,
});

/** A form without errors as it is sent. */
export function paymentDetails({ amount, amount_to_send, fee, ...rest }: PaymentForm): TransferDetails {
  const sent = readAmount(amount_to_send);
  return {
    ...rest,
    check_no: rest.check_no.trim(),
    detail: rest.detail.trim(),
    amount: readAmount(amount)!,
    fee: readAmount(fee) ?? null,
    ...(sent !== undefined && { amount_to_send: sent }),
  };
}
