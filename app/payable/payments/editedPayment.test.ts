/*
 * Checks that amount, rest and status stay consistent when one of them is edited, and that untyped
 * fields keep their stored values.
 */
import { expect, test } from 'vitest';
import type { TimesheetPayment } from '#core/records/timesheetPayment.ts';
import { sampleWorkerPayment } from '#testing/samples/workerPayment.ts';
import { type PaymentEdit, shownEdit, toEdit, withEdit, withSameStatus } from './editedPayment.ts';

/**
 * The trailing numbers are transactions: 127.5 and 250 make 377.5, which leaves 200 of 577.5.
 */
const PART_PAID = sampleWorkerPayment({ amount: 577.5, left_amount: 200, status: 'UNPAID' }, 127.5, 250);
const ALL_PAID = sampleWorkerPayment({ amount: 377.5, left_amount: 0 }, 127.5, 250);
const PAID_WHOLE = sampleWorkerPayment({ amount: 337.5, left_amount: 0 });

// The rest moves with the amount: 200 + 600 - 577.5 = 222.5, and never below 0. A payment marked
// paid without transactions keeps its rest of 0 when the amount changes, but setting it to UNPAID
// makes the whole 337.5 open again.
test.each<[TimesheetPayment, Partial<PaymentEdit>, Partial<Record<'amount' | 'left_amount' | 'status', unknown>>]>([
  [PART_PAID, { amount: '$600.00' }, { amount: 600, left_amount: 222.5, status: 'UNPAID' }],
  [PART_PAID, { amount: '377.50' }, { left_amount: 0, status: 'PAID' }],
  [PART_PAID, { amount: '600', left_amount: '10' }, { left_amount: 10, status: 'UNPAID' }],
  [PART_PAID, { left_amount: '' }, { left_amount: 0, status: 'PAID' }],
  [PART_PAID, { status: 'PAID' }, { left_amount: 0, status: 'PAID' }],
  [ALL_PAID, { amount: '400' }, { left_amount: 22.5, status: 'UNPAID' }],
  [PAID_WHOLE, { amount: '350' }, { left_amount: 0, status: 'PAID' }],
  [PAID_WHOLE, { status: 'UNPAID' }, { left_amount: 337.5, status: 'UNPAID' }],
  [PAID_WHOLE, { check_no: 'ACH-1' }, { amount: 337.5, left_amount: 0, status: 'PAID' }],
])('what is left and the status follow what is typed: $amount, %o', (payment, typed, sent) => {
  const all = withSameStatus(payment, typed);
  expect(withEdit(payment, all)).toMatchObject(sent);
  // Sending the completed form must give the same result as sending just the typed fields.
  expect(withEdit(payment, shownEdit(payment, all))).toMatchObject(sent);
});

test('a payment without a type is edited as a check, and what was not typed is sent as it is', () => {
  const payment = sampleWorkerPayment({ type: null, check_no: null, fee: null, payed_at: null });
  expect(toEdit(payment)).toMatchObject({ type: 'check', check_no: '', fee: '0', payed_at: '' });
  expect(withEdit(payment, { fee: '1.2' })).toMatchObject({ type: 'check', check_no: null, fee: 1.2, payed_at: null });
});
