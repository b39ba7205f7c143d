/*
 * Checks which months a period covers and where amounts are rounded, with fractions of a cent that
 * come out differently when rounded too early.
 */
import { expect, test } from 'vitest';
import { monthFigures } from './monthFigures.ts';

/**
 * June lies outside the period summed below, so its 5 must not turn up in waiting.
 */
const GRAPH = {
  labor_cost: { '2026-02': 1000, '2026-04': 0.005, '2026-05': 0.005 },
  paid_billable: { '2026-02': 300 },
  total_billable: { '2026-02': 800, '2026-03': 99.999 },
  non_invoiced_amounts: { '2026-05': 0.004, '2026-06': 5 },
};

// Days don't matter within a month: two days around New Year are two months, and an end before the
// start gives none.
test.each([
  ['2026-02-15', '2026-05-15', ['Feb 2026', 'Mar 2026', 'Apr 2026', 'May 2026']],
  ['2025-12-31', '2026-01-01', ['Dec 2025', 'Jan 2026']],
  ['2026-05-15', '2026-05-15', ['May 2026']],
  ['2026-05-15', '2026-05-14', []],
])('from %s to %s: %j', (start, end, names) => {
  expect(monthFigures(GRAPH, start, end).months.map(({ name }) => name)).toEqual(names);
});

test('months are rounded to the cent, sums before they are', () => {
  const { months, totals } = monthFigures(GRAPH, '2026-02-01', '2026-05-31');
  expect(months[0]!.figures).toEqual({
    labor: 1000,
    paid: 300,
    total: 800,
    potential: -200,
    current: -700,
    waiting: 0,
  });
  expect(months[3]!.figures).toMatchObject({ labor: 0.01, current: -0.01, waiting: 0 });
  // Labor is 1000 + 0.005 + 0.005 = 1000.01; adding rounded months would give 1000.02.
  expect(totals).toEqual({ labor: 1000.01, paid: 300, total: 900, potential: -100.01, current: -700.01, waiting: 0 });
});
