/*
 * Writes each amount in all seven formats and compares them as one line, then checks which formats
 * depend on the viewer's language. The columns follow the order of `formats`.
 */
import { expect, test, vi } from 'vitest';
import { formatMoney } from './formatMoney.ts';

// An amount that rounds to zero loses its minus, so -0.004 reads "$0.00". The short formats drop
// the cents only when none are left after rounding: 1234.004 gives "$1,234".
test.each([
  // cents, short, plain, local, localShort, whole, usWhole
  [1234.5, '$1,234.50 $1,234.50 $1234.50 $1,234.50 $1,234.50 $1,235 $1,235'],
  ['1234567.00', '$1,234,567.00 $1,234,567 $1234567.00 $1,234,567.00 $1,234,567 $1,234,567 $1,234,567'],
  [-1234.56, '-$1,234.56 -$1,234.56 $-1234.56 $-1,234.56 $-1,234.56 $-1,235 -$1,235'],
  [0.35 * 50.1, '$17.54 $17.54 $17.54 $17.54 $17.54 $18 $18'], // a hair below half a cent
  [1.005, '$1.01 $1.01 $1.01 $1.01 $1.01 $1 $1'],
  [1234.004, '$1,234.00 $1,234 $1234.00 $1,234.00 $1,234 $1,234 $1,234'],
  [-0.004, '$0.00 $0 $0.00 $0.00 $0 $0 $0'],
  [null, '— — — — — — —'],
  ['', '— — — — — — —'],
  [NaN, '— — — — — — —'],
])('%s in each format', (amount, texts) => {
  const formats = ['cents', 'short', 'plain', 'local', 'localShort', 'whole', 'usWhole'] as const;
  expect(formats.map((format) => formatMoney(amount, format)).join(' ')).toBe(texts);
});

test('only the local formats follow the language of the viewer', () => {
  vi.spyOn(navigator, 'language', 'get').mockReturnValue('de-DE');
  // The fixed answer keeps the test independent of the locale data at hand. Being called exactly
  // once proves that the default format never asks the browser.
  const ofBrowser = vi.spyOn(Number.prototype, 'toLocaleString').mockReturnValue('1.234,50');
  expect([formatMoney(1234.5), formatMoney(1234.5, 'local')]).toEqual(['$1,234.50', '$1.234,50']);
  expect(ofBrowser).toHaveBeenCalledExactlyOnceWith(undefined, { minimumFractionDigits: 2, maximumFractionDigits: 2 });
});
