/*
 * Checks the arithmetic of a split at its edges: leftover cents, the limit for a drift that is too
 * far, text that can't be read, and which fields of a row are sent.
 */
import { expect, test } from 'vitest';
import { projects } from '#testing/samples/agency.ts';
import { equalCosts } from './equalCosts.ts';
import { BLANK_ROW, type SplitRow, sumSplit, toSplits } from './splitRow.ts';

const rowsOf = (...costs: readonly string[]): SplitRow[] => costs.map((expense) => ({ ...BLANK_ROW, expense }));

// For 0.14 among 9, rounding gives 2 cents each and would leave the last with 14 - 16 = -2. So
// each gets 1 cent, and the first 14 % 9 = 5 get one more.
test.each([
  [100, 3, ['33.33', '33.33', '33.34']],
  [100, 2, ['50.00', '50.00']],
  [0.03, 5, ['0.01', '0.01', '0.01', '0.00', '0.00']],
  [0.14, 9, ['0.02', '0.02', '0.02', '0.02', '0.02', '0.01', '0.01', '0.01', '0.01']],
  [1.005 * 2, 2, ['1.01', '1.00']],
])('shares out $%s among %s', (whole, count, costs) => {
  expect(equalCosts(whole, count)).toEqual(costs);
});

// A drift of 1 in 100 is exactly the limit and not far; 1.01 is. The unreadable '90,10' adds
// nothing and isn't counted.
test.each([
  [['', ''], 100, { sum: 0, drift: 100, isFar: true, count: 0 }],
  [['0.1', '0.2'], 0.3, { sum: 0.3, drift: 0, isFar: false, count: 2 }],
  [['$49.50', '49.50'], 100, { sum: 99, drift: 1, isFar: false, count: 2 }],
  [['49.50', '49.49', '0'], 100, { sum: 98.99, drift: 1.01, isFar: true, count: 2 }],
  [['1,000.00', '90,10'], 1000, { sum: 1000, drift: 0, isFar: false, count: 1 }],
])('sums up %j beside $%s', (costs, whole, sums) => {
  expect(sumSplit(rowsOf(...costs), whole)).toEqual(sums);
});

test('sends what costs something, with the client of its project', () => {
  const rows = [
    { expense: '240', invoice_amount: '280.00', project_id: 'p1', notes: ' The shop ' },
    { expense: '90', invoice_amount: '0', project_id: 'p7', notes: ' ' },
    { expense: '0', invoice_amount: '50', project_id: 'p3', notes: 'Left out' },
  ];
  expect(toSplits(rows, projects)).toEqual([
    { expense: 240, invoice_amount: 280, project_id: 'p1', client_id: 'c1', notes: 'The shop' },
    { expense: 90, project_id: 'p7' },
  ]);
});
