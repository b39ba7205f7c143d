/*
 * Checks usageMeter as a plain function, with sample contracts and a rule for who may read of
 * money. The table goes through the kinds of measure for a person who sees everything. The tests
 * after it cover a contract with nothing to tell and a person who may not read amounts.
 */
import { expect, test } from 'vitest';
import type { Contract } from '#core/records/contract.ts';
import { sampleContract } from '#testing/samples/contract.ts';
import { usageMeter } from './usageMeter.ts';

const hourly = { type: 'hourly', budgeted_hours: 10 } as const;
const fixed = { type: 'fixed_price', amount: 10000, rate: 100 } as const;
/**
 * 1120 of 1500 is 74.67%, which the title rounds to 75%.
 */
const atCost = { type: 'at_cost', budgeted_amount: 1500, amount_used: 1120, period: 'fixed' } as const;

// Each row holds its name, the fields laid over the sample contract, the figures and the bars.
test.each<[string, Partial<Contract>, string[], object[]]>([
  [
    'a weekly cap, before a budget',
    { ...hourly, weekly_hours_limit: 6, hours_this_week: 6.5, hours_this_month: 2 },
    [],
    [{ tone: 'red', pct: 100, title: 'This week: 6.5 / 6 hrs (100%)' }],
  ],
  [
    '9 of 10 hours',
    { ...hourly, hours_this_month: 9 },
    [],
    [{ tone: 'red', title: 'This month: 9.00 / 10 hrs (90%)' }],
  ],
  ['7 of 10 hours a week', { ...hourly, period: 'weekly', hours_this_week: 7 }, [], [{ tone: 'yellow' }]],
  ['6 of 10 hours', { ...hourly, hours_this_month: 6 }, [], [{ tone: 'green', pct: 60 }]],
  [
    'the hours of a milestone',
    { type: 'milestone', budgeted_hours: 20, hours_used: 5 },
    [],
    [{ title: '5.00 / 20 hrs (25%)' }],
  ],
  ['a budget of money', atCost, [], [{ tone: 'yellow', title: '$1120.00 used of $1500.00 (75%)' }]],
  [
    'a budget of which nobody knows the use',
    { ...atCost, amount_used: null },
    ['Last month: 0 hrs', 'This month: 0 hrs'],
    [{ pct: 0 }, { pct: 0 }],
  ],
  [
    'more than last month',
    { hours_last_month: 4, hours_this_month: 5 },
    ['Last month: 4 hrs', 'This month: 5 hrs'],
    [{ pct: 80 }, { pct: 100, color: 'bg-danger' }],
  ],
  ['half of what a price pays for', { ...fixed, hours_total: 50 }, ['50 hrs / 100.0 hrs equiv'], [{ pct: 50 }]],
  ['an hour without a price', { type: 'milestone', hours_total: 1 }, ['1 hrs'], [{ pct: 0, color: 'bg-primary' }]],
])('%s', (_, fields, figures, bars) => {
  // Bars are matched in part: a row names just the fields it is about, but the number of bars and
  // figures must be exact.
  expect(usageMeter(sampleContract(fields), () => true)).toMatchObject({ figures, bars });
});

test('a price without work or invoices shows nothing', () => {
  expect(usageMeter(sampleContract({ type: 'fixed_price', hours_total: 0 }), () => true)).toBeUndefined();
});

test('who may not read of money finds none, nor a colour that tells of a loss', () => {
  // A price of 10000 at 100 an hour pays for 100 hours. 120 worked hours are 20% too many, hence
  // -20%, and 2500 invoiced is 25% of the price, the pale part.
  const overrun = sampleContract({ ...fixed, hours_total: 120, invoiced_amount: 2500 });
  expect(usageMeter(overrun, () => true)).toMatchObject({
    extra: '$2,500 invoiced',
    profit: { text: '-20% profit' },
    bars: [{ color: 'bg-danger', palePct: 25, title: '120 hrs / 100.0 hrs equiv · $2,500 invoiced · -20% profit' }],
  });
  // The same contracts without the right to see money: the bar falls back to the primary colour,
  // because red would give the loss away.
  const seen = [usageMeter(overrun, () => false), usageMeter(sampleContract(atCost), () => false)];
  expect(seen).toMatchObject([
    { bars: [{ color: 'bg-primary', palePct: 0 }] },
    { bars: [{ title: '75% of the budget used' }] },
  ]);
  // Searches the whole result as text, so an amount that slips into any field fails the test.
  expect(JSON.stringify(seen)).not.toMatch(/\$|profit/);
});
