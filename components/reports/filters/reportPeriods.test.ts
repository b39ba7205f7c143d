/*
 * Checks the days that a period covers against a set clock, at the ends of months and years.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { dayPeriod, monthPeriod } from './reportPeriods.ts';

afterEach(() => void vi.useRealTimers());

test.each([
  ['this month', () => monthPeriod(), '2024-03-31', '2024-03-01', '2024-03-31'],
  ['the last month, a leap February', () => monthPeriod(1), '2024-03-31', '2024-02-01', '2024-02-29'],
  ['the last month, in the year before', () => monthPeriod(1), '2024-01-15', '2023-12-01', '2023-12-31'],
  ['yesterday', () => dayPeriod(1), '2024-03-01', '2024-02-29', '2024-02-29'],
])('%s', (_, makePeriod, today, startDate, endDate) => {
  // Late in the evening by local time, so a day taken from UTC could already be the next one.
  vi.setSystemTime(`${today}T23:30:00`);
  expect(makePeriod()).toMatchObject({ startDate, endDate, useStartDate: true, useEndDate: true, anytime: false });
});
