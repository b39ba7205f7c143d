/*
 * Checks the line of text that describes a choice, from filters that have gone through `toChoice`.
 */
import { expect, test } from 'vitest';
import { describeChoice } from './describeChoice.ts';
import { toChoice } from './invoiceChoice.ts';
import { type InvoiceListFilters, USUAL_FILTERS } from './invoiceFilters.ts';

// `toChoice` takes the sign off "$50", and the text puts it back. "12,5" is no amount to it and
// becomes empty, so the last line names none.
test.each<[string, Partial<InvoiceListFilters>, page: number]>([
  ['all years · open, sent', {}, 0],
  [
    'March 2026 · Birch & Co · “104” · ≤ $50 · page 2',
    { tab: '2026', month: 3, status: [], client: 'c7', search: '104', amount: '$50', compare: 'less' },
    1,
  ],
  ['all years · paid', { status: ['paid'], amount: '12,5' }, 0],
])('a list still shows "%s"', (text, filters, page) => {
  expect(describeChoice(toChoice({ ...USUAL_FILTERS, ...filters }, undefined, page), 'Birch & Co')).toBe(text);
});
