/*
 * Checks which message findFreeError gives for the sums of a payment with a single part.
 */
import { expect, test } from 'vitest';
import { NO_AMOUNT } from '#core/lib/money.ts';
import { findFreeError } from './receiptForm.ts';
import { sumReceipt } from './receiptMoney.ts';

const TOO_MUCH = 'More is applied than was received.';

test.each([
  ['all of it is applied', '100.00', 100, 0, undefined],
  ['more is applied than came in', '99.99', 100, 0, TOO_MUCH],
  ['too much was applied long ago', '40.00', 100, -60, undefined],
  ['less than nothing came in', '-5.00', 0, 0, NO_AMOUNT],
  ['no amount is typed', 'ten', 0, 0, NO_AMOUNT],
])('what is wrong with a payment when %s', (_, whole, amount, leastFree, error) => {
  // 40.00 with 100 applied leaves -60 free, which passes because leastFree is -60 as well.
  expect(findFreeError(sumReceipt(whole, [{ id: 1, amount }]), leastFree)).toBe(error);
});
