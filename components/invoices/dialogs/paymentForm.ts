/*
 * Carries a payment through its dialog as text: one function starts an empty form, one fills it
 * from a recorded payment, one finds what is wrong, and the last turns it into what is sent.
 * Amounts stay strings until then, so half-typed input survives. The check has to pass before the
 * form is sent, because sending takes for granted that the amount can be read.
 */
import { findMoneyError, NO_AMOUNT, readAmount } from '#core/lib/money.ts';
import { dayIn } from '#core/lib/time.ts';
import type { InvoicePayment, PaymentMethod } from '#core/records/invoice.ts';
import type { FieldErrors } from '#ui/forms/fieldErrors.ts';
import type { FormPart } from '#ui/forms/formChanges.ts';

/** Money that an invoice received, as it is typed. */
export interface PaymentForm {
  readonly type: PaymentMethod;
  readonly check_no: string;
  readonly amount: string;
  readonly fee: string;
  /** "YYYY-MM-DD". */
  readonly check_date: string;
}

export const PAYMENT_PARTS: readonly FormPart<PaymentForm>[] = [
  { label: 'Payment Type', fields: ['type'] },
  { label: 'Number', fields: ['check_no'] },
  { label: 'Amount', fields: ['amount'] },
  { label: 'Fee', fields: ['fee'] },
  { label: 'Date', fields: ['check_date'] },
];
export const PAYMENT_MONEY = { amount: 'clientRate', fee: 'clientRate' } as const;

export const newPaymentForm = (): PaymentForm => ({
  type: 'check',
  check_no: '',
  amount: '',
  fee: '0',
  check_date: dayIn(0),
});

/**
 * A payment without an amount gives an empty field, but one without a fee gives "0". A date with a
 * time behind it is cut to its first ten characters.
 */
export const toPaymentForm = ({ type, check_no, amount, fee, check_date }: InvoicePayment): PaymentForm => ({
  type: type ?? 'check',
  check_no: check_no ?? '',
  amount: String(amount ?? ''),
  fee: String(fee ?? 0),
  check_date: check_date?.slice(0, 10) ?? '',
});

/** What is wrong with it. Money that went back to the client has a minus. */
export function findPaymentErrors({ amount, fee }: PaymentForm): FieldErrors {
  const moved = readAmount(amount);
  // Only the first minus is taken off, as a hyphen or as a true minus sign, so "-50" is checked as
  // "50".
  const wrong = moved === undefined ? NO_AMOUNT : findMoneyError(amount.replace(/[-−]/, ''));
  return { amount: wrong ?? (moved === 0 ? 'Enter an amount other than 0.' : undefined), fee: findMoneyError(fee) };
}

/** A form without errors as it is sent. */
export const sentPayment = ({ type, check_no, amount, fee, check_date }: PaymentForm) => ({
  type,
  check_no: check_no.trim(),
  amount: readAmount(amount)!,
  fee: readAmount(fee) ?? 0,
  check_date,
});
