import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { RecurringItem } from '#core/records/invoice.ts';
import { unchargedText } from './unchargedText.ts';

beforeEach(() => void vi.useFakeTimers({ now: new Date('2027-01-04T12:00:00') }));
afterEach(() => void vi.useRealTimers());

test.for<[string, Partial<RecurringItem>, string]>([
  ['billed each month', { first_month: '2026-11', charged_months: ['2026-11', '2026-12'] }, ''],
  ['made this month', { first_month: '2027-01', charged_months: [] }, ''],
  ['made before its first month was stored', { charged_months: ['2026-10'] }, ''],
  ['that pays an expense back', { first_month: '2026-10', amortizes_expense_id: 13 }, ''],
  ['billed by the quarter', { first_month: '2026-10' }, ' 3 months without a charge stay unbilled.'],
  [
    'with a gap',
    { first_month: '2026-10', charged_months: ['2026-10', '2026-12'] },
    ' 1 month without a charge stays unbilled.',
  ],
])('says what is lost with an item %s', ([, item, text]) => {
  expect(unchargedText({ amortizes_expense_id: null, ...item })).toBe(text);
});
