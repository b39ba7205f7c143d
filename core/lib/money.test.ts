/*
 * Checks how amounts are shown, rounded and read, both from texts in the app's own format and from
 * what people type. The roundings differ on purpose at half a cent and below zero, so each has its
 * own table.
 */
import { expect, test } from 'vitest';
import {
  currencyToNumber,
  findMoneyError,
  plainAmount,
  readAmount,
  roundToCents,
  roundUp,
  totalToDecimal,
} from './money.ts';

// A tiny negative amount rounds to zero and must lose its sign too, hence "$0.00" for -0.001.
test.each([
  [1234.5, '$1,234.50', '1,234.50'],
  [-3, '-$3.00', '-3.00'],
  [0.125, '$0.13', '0.13'],
  [-0.125, '-$0.13', '-0.13'],
  [1.005, '$1.00', '1.00'], // 100 × 1.005 is just below 100.5
  [-0.001, '$0.00', '0.00'],
  ['1234.50', '$1,234.50', '1,234.50'],
  [NaN, '', ''],
  [Infinity, '', ''],
])('%s is shown as %s', (value, dollars, plain) => {
  expect([totalToDecimal(value), totalToDecimal(value, false)]).toEqual([dollars, plain]);
});

test.each([
  [1.005, 1.01],
  [0.33 * 62.5, 20.63],
  [-0.33 * 62.5, -20.63],
  [0.35 * 50.1, 17.54], // × 100 it is just below 1753.5
])('%d is %d to the cent', (dollars, rounded) => {
  expect(roundToCents(dollars)).toBe(rounded);
});

test.each([
  ['$1,234.50', 1234.5],
  ['-$3.00', -3],
  ['', 0],
  ['1-2', NaN],
])('"%s" is read as %d', (text, amount) => {
  expect(currencyToNumber(text)).toBe(amount);
});

// A comma counts only in groups of three before a decimal point, so "1,250.00" is read and "1,250"
// is not.
test.each([
  ['', ''],
  ['1250', '1250'],
  ['1,250.00', '1250.00'],
  ['1,234,567.5', '1234567.5'],
  ['\u00a0$ 95 ', '95'],
  ['.5', '.5'],
  ['-$3.00', '-3.00'],
  ['$−3', '-3'],
  ['33.333', '33.333'],
  ['90,10', undefined],
  ['1,250', undefined],
  ['1.250,00', undefined],
  ['12,50.00', undefined],
  ['1 250.00', undefined],
  ['--3', undefined],
  ['-', undefined],
  ['$', undefined],
  ['.', undefined],
  ['1e5', undefined],
  ['٩٥', undefined],
  ['1234567890123456', undefined], // the last digit would be lost
])('typed "%s" is the amount %s', (typed, plain) => {
  expect(plainAmount(typed)).toBe(plain);
  // For a refused text both sides are NaN, which `toBe` takes as equal.
  expect(readAmount(typed)).toBe(plain === '' ? undefined : Number(plain));
});

// An empty field is no error. A third decimal is one here, although `plainAmount` accepts it.
test.each([
  ['$1,250.00', undefined],
  ['', undefined],
  ['-3', 'Enter an amount like 87.50.'],
  ['1.250', 'Enter an amount like 87.50.'],
  ['90,10', 'Enter an amount like 87.50.'],
])('"%s" in a field for dollars: %s', (typed, error) => {
  expect(findMoneyError(typed)).toBe(error);
});

// A half goes up, also below zero: -12.5 becomes -12. Negative digits round before the point: 1250
// becomes 12.5, then 13, then 1300.
test.each([
  [0.125, undefined, 0.13],
  [-0.125, undefined, -0.12],
  [-0.001, undefined, 0],
  [2.25, 1, 2.3],
  [1250, -2, 1300],
])('%d to %s digits is %d', (value, digits, rounded) => {
  expect(roundUp(value, digits)).toBe(rounded);
});
