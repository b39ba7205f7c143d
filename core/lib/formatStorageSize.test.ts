/*
 * Checks the unit and rounding at the borders: one byte below a megabyte is still counted in
 * kilobytes and rounds up to "1024 KB".
 */
import { expect, test } from 'vitest';
import { formatStorageSize } from './formatStorageSize.ts';

test.each([
  [undefined, '0 B'],
  ['none', '0 B'],
  [1023, '1023 B'],
  [1024, '1 KB'],
  ['1536', '2 KB'],
  [2 ** 20 - 1, '1024 KB'],
  [1.5 * 2 ** 20, '1.5 MB'],
  [2 ** 30, '1.00 GB'],
])('%o reads "%s"', (bytes, text) => {
  expect(formatStorageSize(bytes)).toBe(text);
});
