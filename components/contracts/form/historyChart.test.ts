/*
 * Checks the layout of the history chart with a table of cases: targets whose period differs from
 * that of the bars, money instead of hours, and a period without any work.
 */
import { expect, test } from 'vitest';
import type { ContractHistory, PeriodUsage } from '#core/services/contracts.ts';
import { historyChart } from './historyChart.ts';

/**
 * Each hour bills 100 and a quarter is the owner's, so 50 hours make 5000, and `ownHeight` is 25
 * unless there are no hours.
 */
const period = (hours: number, more: Partial<PeriodUsage> = {}): PeriodUsage => ({
  label: 'Aug',
  start_date: '2026-08-01',
  is_current: false,
  hours,
  billable_amount: hours * 100,
  owner_hours: hours / 4,
  owner_amount: hours * 25,
  ...more,
});

// In the first case 10 hours a week become 43.3 a month; the tallest bar is 50, so the line stands
// at 86.6.
test.each<[string, ContractHistory, Parameters<typeof historyChart>[1], object]>([
  [
    'a weekly target over months',
    { bars: [period(50), period(20)], target: { type: 'hours', value: 10, period: 'weekly' } },
    'hourly',
    {
      line: 86.6,
      bars: [
        { height: 100, ownHeight: 25, isOver: true },
        { height: 40, isOver: false },
      ],
    },
  ],
  [
    'a monthly target over weeks',
    {
      bars: [],
      months: [period(10)],
      bucket_period: 'weekly',
      target: { type: 'hours', value: 21.65, period: 'monthly' },
    },
    'retainer',
    { line: 50, isWeekly: true, bars: [{ height: 100, isOver: true }] },
  ],
  ['money', { bars: [period(1)], target: null }, 'at_cost', { isMoney: true, bars: [{ value: 100, own: 25 }] }],
  ['nothing at all', { bars: [period(0)] }, 'hourly', { line: undefined, bars: [{ height: 2, ownHeight: 0 }] }],
])('%s', (_, history, type, expected) => {
  const chart = historyChart(history, type);
  // Rounding hides floating point noise, and `&&` lets an undefined line through.
  expect({ ...chart, line: chart.line && Math.round(chart.line * 1000) / 1000 }).toMatchObject(expected);
});
