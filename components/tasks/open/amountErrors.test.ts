/*
 * Pins which typed amounts may be sent: hours take any number of decimals, money refuses a third,
 * and an empty field passes both checks.
 */
import { expect, test } from 'vitest';
import { findAmountErrors } from './amountErrors.ts';

test.each([
  ['', true, true],
  ['87.5', true, true],
  ['0.125', true, false],
  ['1,250', false, false],
  ['-3', false, false],
  ['1e3', false, false],
  ['.', false, false],
])('"%s" can be sent as hours: %s, as money: %s', (text, isHours, isMoney) => {
  expect(findAmountErrors({ estimate: text }) === undefined).toBe(isHours);
  expect(findAmountErrors({ fixed_price: text }) === undefined).toBe(isMoney);
});
