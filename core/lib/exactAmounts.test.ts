/*
 * Runs one nested answer through `exactAmounts`, which picks the reader for a value by the name of
 * its field, not by how the value looks.
 */
import { expect, test } from 'vitest';
import { exactAmounts } from './exactAmounts.ts';

test('amounts become numbers and flags booleans at any depth; all else stays as it came', () => {
  // Text that is no number, such as '' or 'none', becomes null rather than 0. `invoice_id`,
  // `check_no` and `estimate` look numeric but stay text, which keeps the zeros of '0042'.
  const sent = {
    success: true,
    timers: [{ id: 7, client_rate: '140.50', user_rate: '', is_billable: 1, is_paid: '0', notes: '12' }],
    invoice: { invoice_id: '1001', total: '1999.99', fee: 'none', payments: [{ amount: '0.00', check_no: '0042' }] },
    by_day: { '2026-03-02': { rate: null } },
    labor_cost: { '2026-03': '812.50', '2026-04': 0 },
    project: { estimate: '40' },
  };
  expect(exactAmounts(sent)).toEqual({
    success: true,
    timers: [{ id: 7, client_rate: 140.5, user_rate: null, is_billable: true, is_paid: false, notes: '12' }],
    invoice: { invoice_id: '1001', total: 1999.99, fee: null, payments: [{ amount: 0, check_no: '0042' }] },
    by_day: { '2026-03-02': { rate: null } },
    labor_cost: { '2026-03': 812.5, '2026-04': 0 },
    project: { estimate: '40' },
  });
});
