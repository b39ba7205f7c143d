/*
 * Checks what invoice lines come to, from one line's amount up to the sums that a whole invoice
 * shows. `line` and `agreed` build the lines, by the hour or under a contract, and the tables put
 * them through `subtotal`, `discount`, `linePrices` and `groupLines`. The last table sets a stored
 * total against lines that come to something else, to see which of the two `sumInvoice` lets
 * count.
 */
import { expect, test } from 'vitest';
import { addAmounts } from '../money.ts';
import type { BilledLine } from './groupLines.ts';
import { groupLines } from './groupLines.ts';
import { discount, serviceFee, subtotal, sumInvoice } from './invoiceTotal.ts';
import { lineAmount } from './lineAmount.ts';
import { linePrices } from './linePrices.ts';

/**
 * Billable hourly work without a contract, unless `more` says otherwise. There is no
 * `task_invoice`, so `lineHours` rounds `time` to hundredths.
 */
const line = (time: number, client_rate: number, more: Partial<BilledLine> = {}): BilledLine => ({
  time,
  client_rate,
  project_id: 'a',
  is_billable: true,
  contract_id: null,
  contract_amount: null,
  ...more,
});
/**
 * The rate of 100 tells the two ways apart: by the hour, one line makes $100, whatever price the
 * contract has.
 */
const agreed = (contract_id: number, contract_amount: number | null, time = 1) =>
  line(time, 100, { contract_id, contract_amount });

test('a timer is billed in hundredths of an hour, a task by all its hours', () => {
  expect(lineAmount(line(1.257, 100))).toBe(126);
  // 1.005 * 100 is 100.49999999999999 in floating point, so a plain `Math.round` would bill 1
  // hour, not 1.01.
  expect(lineAmount(line(1.005, 100))).toBe(101);
  // Hours of a task stay unrounded: 0.33 of an hour would make 29.70.
  expect(lineAmount({ client_rate: 90, task_invoice: 0.333 })).toBeCloseTo(29.97);
});

// Columns are the name, the lines, the subtotal and the discount. One line with a price above 0 is
// enough to take all lines of its contract out of hourly work: 0, 500 and 500 make 500 once. With
// 0 and null no line has such a price, so two hours at 100 count.
test.for<[string, BilledLine[], number, number]>([
  ['nothing', [], 0, 0],
  ['half a cent goes up', [line(0.5, 2.01)], 1.01, 0],
  ['work that is not billed', [line(2, 40, { is_billable: false }), line(1, 50)], 50, 80],
  ["a contract's price once, whatever the hours", [agreed(7, 0), agreed(7, 500), agreed(7, 500, 30)], 500, 0],
  ['a contract whose price stands elsewhere', [agreed(7, 0), agreed(7, null)], 200, 0],
  ['a contract without time', [line(0, 0, { contract_id: 8, contract_amount: 1040 })], 1040, 0],
])('%s', ([, lines, sum, unbilled]) => {
  expect(subtotal(lines)).toBe(sum);
  expect(discount(lines)).toBe(unbilled);
});

// A quarter of an hour at 82.50 is 20.625. Twelve make 247.50, but rounded one by one they would
// make 247.56, so the cents alternate. The unbilled line is shared out apart from them and leaves
// the billed ones starting at 20.63.
test('the prices of lines add up to their sums, and whole ones stay as they are', () => {
  const quarters = Array.from({ length: 12 }, () => line(0.25, 82.5));
  const prices = linePrices([line(0.25, 82.5, { is_billable: false }), ...quarters, line(2, 40)]);
  expect(prices).toEqual([20.63, ...Array.from({ length: 6 }, () => [20.63, 20.62]).flat(), 80]);
  expect(addAmounts(prices.slice(1))).toBe(subtotal([...quarters, line(2, 40)]));
});

// The first line also belongs to project `a`, but its contract takes it out of the projects, so
// `b` is met first. The two unbilled hours stay in the lines of `a` without adding to its 3 hours.
test('contracts come by their number, projects as they are met, each with its billable hours', () => {
  const { projects, contracts } = groupLines([
    agreed(30, 10),
    line(1, 5, { project_id: 'b' }),
    line(2, 5, { is_billable: false }),
    agreed(4, 10),
    line(3, 5),
  ]);
  expect(contracts.map(({ contractId, hours, amount }) => [contractId, hours, amount])).toEqual([
    [4, 1, 10],
    [30, 1, 10],
  ]);
  expect(projects.map(({ projectId, hours, amount }) => [projectId, hours, amount])).toEqual([
    ['b', 1, 5],
    ['a', 3, 15],
  ]);
});

// The fee is itself subject to the percentage, hence the division: (1000 + 0.30) / 0.97 is
// 1031.24, of which 1000 is left.
test.for([
  [1000, 3, 0.3, 31.24],
  [480, 3, 0.3, 15.15],
  [100, 0, 25, 25],
  [100, null, null, 0],
] as const)('on $%d, %s %% and $%s leave the total whole', ([total, service_fee_percent, service_fee_flat, fee]) => {
  expect(serviceFee(total, { service_fee_percent, service_fee_flat })).toBe(fee);
});

/**
 * Stored, this comes to 900 + 25 = 925; by its lines, ten hours at 100, to 1000 + 25 = 1025.
 */
const invoice = {
  status: 'open',
  total: 900,
  total_locked: false,
  is_locked: false,
  service_fee_percent: null,
  service_fee_flat: 25,
  service_fee_amount: 25,
  payments: [{ amount: 400.5 }],
} as const;

// Either lock outweighs an edit, but only `total_locked` gives an adjustment: 900 - 1000 = -100.
// When both totals are 1000, `other` and the adjustment are left out.
test.for([
  ['an open one follows its lines', {}, false, 1025, 925],
  ['a sent one has its own total', { status: 'sent' }, false, 925, 1025],
  ['a sent one whose lines were just changed', { status: 'sent' }, true, 1025, 925],
  ['a total that was agreed on', { total_locked: true }, true, 925, 1025, -100],
  ['nobody may change it', { is_locked: true }, true, 925, 1025],
  ['both agree', { total: 1000, total_locked: true }, false, 1025, undefined],
] as const)('%s', ([, more, isEdited, amount, other, adjustment]) => {
  const sums = sumInvoice({ ...invoice, ...more }, [line(10, 100)], isEdited);
  expect(sums).toMatchObject({ amount, paid: 400.5, remaining: amount - 400.5 });
  expect([sums.other, sums.adjustment]).toEqual([other, adjustment]);
});
