/*
 * Runs one table of milestone rows through the total, the readiness check and the form that is
 * sent. All three read the same typed amounts, so each case shows where they part: which rows
 * count, which are sent and what an unreadable amount does.
 */
import { expect, test } from 'vitest';
import { BLANK_MILESTONE, findAmountError, hasTerms, type Milestone, toMilestonesForm, totalOf } from './milestones.ts';

const row = (name: string, amount: string, more: Partial<Milestone> = {}) => ({
  ...BLANK_MILESTONE,
  name,
  amount,
  ...more,
});
const AT_COST = { type: 'at_cost' } as const;

// A row without a name still counts in the total (1200.5 + 500 = 1700.5), but isn't sent.
test.each<[what: string, rows: readonly Milestone[], total: number, hasTerms: boolean, sent: (number | null)[]]>([
  ['a blank row', [BLANK_MILESTONE], 0, false, []],
  ['one without a name', [row('Design', '1,200.50'), row(' ', '500')], 1700.5, true, [1200.5]],
  ['no amount', [row('Design', '0')], 0, false, [0]],
  ['one without an amount beside another', [row('Design', ''), row('Build', '$900')], 900, true, [null, 900]],
  ['an amount typed before the type was "at cost"', [row('Hosting', '500', AT_COST)], 0, true, [null]],
  ['no number', [row('Design', '90,10')], NaN, false, [NaN]],
])('%s', (_, rows, total, isReady, sent) => {
  expect(totalOf(rows)).toBe(total);
  expect(hasTerms(rows)).toBe(isReady);
  expect(toMilestonesForm('Redesign ', rows)).toMatchObject({
    name: 'Redesign',
    milestones: sent.map((amount) => ({ amount })),
  });
  // An amount error shows up exactly where the total is NaN.
  expect(rows.some((one) => findAmountError(one))).toBe(Number.isNaN(total));
});
