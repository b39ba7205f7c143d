/*
 * Lays each row's filters over USUAL_FILTERS and compares the answer of mayHideNew.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { USUAL_FILTERS } from './list/invoiceFilters.ts';
import { mayHideNew } from './mayHideNew.ts';

// With the clock held in January 2027, tab '2027' and month 1 are the present, while 2026 and 12
// aren't.
beforeEach(() => void vi.useFakeTimers({ now: new Date('2027-01-04T12:00:00') }));
afterEach(() => void vi.useRealTimers());

test.each([
  [{}, false],
  [{ tab: '2027', month: 1, status: ['open'], sort: 'total' }, false],
  [{ status: [] }, false],
  [{ tab: '2026' }, true],
  [{ month: 12 }, true],
  [{ status: ['paid'] }, true],
  [{ client: 'c1' }, true],
  [{ amount: '100' }, true],
] as const)('%j may hide new invoices: %s', (filters, expected) => {
  expect(mayHideNew({ ...USUAL_FILTERS, ...filters })).toBe(expected);
});
