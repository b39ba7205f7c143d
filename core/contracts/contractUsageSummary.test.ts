/*
 * Follows a contract's figures through to what an audience reads: `contractUsageSummary` picks the
 * measure, then `visibleUsage` drops hidden parts and writes the label. The thresholds of
 * `contractUsageTone` are checked on their own first. The clock stands still because labels name
 * the current week or month. Which measure was picked, among cap, budget, price and last period,
 * can be read from the label.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { readDay } from '../lib/time.ts';
import type { MoneyKind } from '../records/amount.ts';
import { contractUsageSummary, type UsedContract } from './contractUsageSummary.ts';
import { contractUsageTone } from './contractUsageTone.ts';
import { visibleUsage } from './visibleUsage.ts';

beforeEach(() => {
  vi.useFakeTimers();
  // Without a zone this is noon in local time on any machine. Sunday is the last day of its week,
  // which is why the labels say Dec 21, six days earlier.
  vi.setSystemTime(new Date('2026-12-27T12:00:00')); // a Sunday
});
afterEach(() => void vi.useRealTimers());

// The tone depends on the free share: 6 of 10 leaves 0.4, which is not below 0.4 and so stays
// green, while 10 of 10 is red without being over. A limit of 0 or NaN gives no tone.
test.each([
  [9, 10, 'red', 90, false], // 1 − 0.9 is just below 0.1
  [6, 10, 'green', 60, false],
  [6.5, 10, 'yellow', 65, false],
  [10, 10, 'red', 100, false],
  [11, 10, 'red', 100, true],
  [5, 0, 'none', 0, false],
  [5, NaN, 'none', 0, false],
])('%d used of %d is %s', (used, limit, tone, pct, over) => {
  expect(contractUsageTone(used, limit)).toMatchObject({ tone, pct, over });
});

const monthly: UsedContract = { type: 'hourly', period: 'monthly', name: 'Care' };
/**
 * `at_cost` with the period `fixed` is measured over its whole scope, not by the month.
 */
const atCost: UsedContract = { type: 'at_cost', period: 'fixed', name: 'Shop' };
/**
 * Its work costs 10 × 50 = 500, so a price of 1000 leaves 50 % and a price of 250 loses 100 %.
 */
const fixed: UsedContract = { type: 'fixed_price', name: 'Site', rate: 50, hours_total: 10 };

// Some rows carry figures that must lose: the weekly cap goes before `budgeted_hours`, and the
// money budget before an hour budget that is overrun at 20 of 10. At a rate of 71 the work leaves
// 290 of 1000, exactly the wanted 29 %, which counts as reached.
test.each<[string, UsedContract, object | undefined]>([
  [
    'a weekly cap, in numbers that came as text',
    { ...monthly, period: 'weekly', weekly_hours_limit: '40.00', hours_this_week: '42', budgeted_hours: 10 },
    { over: true, pct: 100, tone: 'red', color: 'bg-red-500', label: 'Care · 42.0 of 40 hrs · week of Dec 21' },
  ],
  [
    'a money budget',
    { ...atCost, budgeted_amount: 5000, amount_used: 1234.4, budgeted_hours: 10, hours_used: 20 },
    { over: false, tone: 'green', label: 'Shop · $1234 of $5000' },
  ],
  [
    'an hour budget for the whole scope',
    { ...atCost, budgeted_hours: 10, hours_used: 7, hours_this_month: 1 },
    { tone: 'yellow', label: 'Shop · 7.0 of 10 hrs' },
  ],
  [
    'an hour budget for each month',
    { ...monthly, name: null, budgeted_hours: 20, hours_this_month: 0 },
    { tone: 'green', pct: 0, label: 'Contract · 0.0 of 20 hrs · this month' },
  ],
  [
    'a fixed price with profit',
    { ...fixed, amount: 1000 },
    { over: false, pct: 50, color: 'bg-success', label: 'Site · 10 hrs • of 20.0 equiv • $1,000 • +50% profit' },
  ],
  [
    'a fixed price whose profit is the wanted one',
    { ...fixed, amount: 1000, rate: 71, target_margin_pct: 29 },
    { color: 'bg-success', label: 'Site · 10 hrs • of 14.1 equiv • $1,000 • +29% profit' },
  ],
  [
    'a fixed price whose profit is below it',
    { ...fixed, amount: 1000, target_margin_pct: '50.01' },
    { color: 'bg-danger' },
  ],
  [
    'a fixed price far beyond its hours',
    { ...fixed, amount: 250 },
    { over: false, pct: 100, color: 'bg-danger', label: 'Site · 10 hrs • of 5.0 equiv • $250 • -100% profit' },
  ],
  [
    'a fixed price without a rate',
    { ...fixed, amount: 100, rate: null },
    { pct: 0, color: 'bg-primary', label: 'Site · 10 hrs • $100' },
  ],
  ['a fixed price of nothing', { ...fixed, amount: 0, hours_total: 0 }, undefined],
  [
    'a budget without hours this month, so the month against the last one',
    { ...monthly, budgeted_hours: 20, hours_last_month: 8 },
    { over: false, pct: 0, color: 'bg-success', label: 'Care · 0 hrs · this month (last: 8)' },
  ],
  [
    'a week busier than the last one',
    { ...monthly, period: 'weekly', hours_this_week: 5, hours_last_week: 4 },
    { pct: 100, color: 'bg-danger', label: 'Care · 5 hrs · week of Dec 21 (last: 4)' },
  ],
  ['no hours at all', monthly, undefined],
])('%s', (_, contract, summary) => {
  const found = contractUsageSummary(contract);
  // Nothing is hidden here, so the label holds all parts, and `toMatchObject` lets a row name just
  // the fields that it is about.
  if (summary) expect(visibleUsage(found!, () => false)).toMatchObject(summary);
  else expect(found).toBeUndefined();
});

// Without the profit the colour turns neutral, since red would give the loss away. The red of a
// hidden money budget stays, and its label shrinks to the bare name.
test.each<[MoneyKind, UsedContract, string, string]>([
  ['profit', { ...fixed, amount: 250 }, 'Site · 10 hrs • of 5.0 equiv • $250', 'bg-primary'],
  ['clientRate', { ...fixed, amount: 250 }, 'Site · 10 hrs • of 5.0 equiv • -100% profit', 'bg-danger'],
  ['clientRate', { ...atCost, budgeted_amount: 5000, amount_used: 4900 }, 'Shop', 'bg-red-500'],
])('an audience that must not see the %s', (hidden, contract, label, color) => {
  const seen = visibleUsage(contractUsageSummary(contract)!, (kind) => kind === hidden);
  expect(seen).toMatchObject({ label, color });
});

test('live usage counts before the contract, also when it is 0', () => {
  const contract = { ...monthly, weekly_hours_limit: 40, hours_this_week: 42 };
  // The contract itself says 42, so a text with 0.0 can only come from the live figure, and null
  // has to fall back to the 42.
  const textWith = (hours_this_week: number | null) =>
    contractUsageSummary(contract, { hours_this_week })?.parts[0]?.text;
  expect([textWith(0), textWith(null)]).toEqual(['0.0 of 40 hrs · week of Dec 21', '42.0 of 40 hrs · week of Dec 21']);
});

test('usage that was counted in an earlier month names its own week or month', () => {
  // A Saturday, whose week began on Monday, Oct 26. The clock stands in December, so the month is
  // named instead of being `this month`.
  const day = readDay('2026-10-31');
  const textOf = (contract: UsedContract) => contractUsageSummary(contract, undefined, day)?.parts[0]?.text;
  expect(textOf({ ...monthly, weekly_hours_limit: 6, hours_this_week: 5 })).toBe('5.0 of 6 hrs · week of Oct 26');
  expect(textOf({ ...monthly, hours_this_month: 4 })).toBe('4 hrs · October');
});
