/*
 * Checks which typed amounts a payment form refuses and how an accepted form is turned into what
 * is sent. Each refusal case lays a few typed fields over a fresh form for the amount owed, so a
 * row of the table names only what departs from the defaults.
 */
import { expect, test } from 'vitest';
import { NO_AMOUNT } from '#core/lib/money.ts';
import { findPaymentErrors, newPaymentForm, type PaymentForm, paymentDetails } from './paymentForm.ts';

const NOTHING = 'Enter an amount above 0.';
const TOO_MUCH = 'This is more than the amount.';

test.each<[owed: number, typed: Partial<PaymentForm>, errors: Partial<Record<keyof PaymentForm, string>>]>([
  [742.5, {}, {}],
  [742.5, { amount: '' }, { amount: NO_AMOUNT }],
  [742.5, { amount: '-5' }, { amount: NO_AMOUNT }],
  [742.5, { amount: '90,10' }, { amount: NO_AMOUNT }],
  [742.5, { amount: '0.00' }, { amount: NOTHING }],
  [0, { amount: '0' }, {}],
  [100, { amount_to_send: '150' }, { amount_to_send: TOO_MUCH }],
  [100, { amount_to_send: '100' }, {}],
  [100, { amount: '1,200.00', amount_to_send: '150' }, {}],
  [100, { amount: '20', amount_to_send: '$20.01' }, { amount_to_send: TOO_MUCH }],
  [100, { amount_to_send: '-1', fee: 'two' }, { amount_to_send: NO_AMOUNT, fee: NO_AMOUNT }],
])('where $%d are owed, %o is refused for %o', (owed, typed, errors) => {
  // toEqual ignores keys that are undefined, so a case needs to list only the fields that are
  // refused.
  expect(findPaymentErrors({ ...newPaymentForm(owed), ...typed }, owed)).toEqual(errors);
});

test('amounts are sent as numbers, and one to send only when it was typed', () => {
  const form = newPaymentForm(742.5);
  // The form holds "742.50" as text, which is read back as 742.5.
  expect(paymentDetails(form)).toEqual({ ...form, amount: 742.5, fee: 0, amount_to_send: undefined });
  const typed = { ...form, amount: '$1,250.00', amount_to_send: '20', fee: '' };
  // An emptied fee becomes null, whereas the untouched "0" above becomes 0.
  expect(paymentDetails(typed)).toMatchObject({ amount: 1250, amount_to_send: 20, fee: null });
});
