/*
 * Checks how the counts in an answer of the server become totals by year and for "all".
 */
import { expect, test } from 'vitest';
import { totalsByYear } from './statusTotals.ts';

const NONE = { open_count: 0, open_amount: 0, sent_count: 0, sent_amount: 0 };
const CLOSED = { paid_count: 0, paid_amount: 0, voided_count: 0, voided_amount: 0 };

test('all years together are the sum of those that are listed, to the cent', () => {
  // 2025 is not among `invoice_years`, so its 5 invoices are left out and "all" has 2 + 1 = 3.
  // Plain addition of 0.1 and 0.2 would give 0.30000000000000004, and the amount that is null must
  // come to 0.
  const totals = totalsByYear({
    invoice_years: [{ year: 2027 }, { year: 2026 }],
    open_invoice_count: [
      { year: 2027, count: 2, total_amount: 0.1 },
      { year: 2026, count: 1, total_amount: 0.2 },
      { year: 2025, count: 5, total_amount: 70 },
    ],
    sent_invoice_count: [{ year: 2026, count: 3, total_amount: null }],
    paid_invoice_count: [],
    voided_invoice_count: [],
  });
  expect(totals).toEqual({
    all: { ...NONE, ...CLOSED, open_count: 3, open_amount: 0.3, sent_count: 3 },
    2027: { ...NONE, ...CLOSED, open_count: 2, open_amount: 0.1 },
    2026: { ...NONE, ...CLOSED, open_count: 1, open_amount: 0.2, sent_count: 3 },
  });
});
