/*
 * Checks that a last day counts to its end in local time, and which statuses can be overdue at
 * all.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { isContractOverdue, isInvoiceOverdue } from './overdue.ts';

beforeEach(() => {
  vi.useFakeTimers();
  // Has to come before the system time is set, because that date has no zone and is read in this
  // one. 23:30 in New York is 04:30 on Dec 26 in UTC, so counting days in UTC would make Dec 25
  // overdue.
  vi.stubEnv('TZ', 'America/New_York');
  vi.setSystemTime(new Date('2026-12-25T23:30:00')); // already the next day in UTC
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllEnvs();
});

// A missing status counts as active, and a time after the date makes no difference.
test.each([
  [{ end_date: '2026-12-24', status: 'active' }, true],
  [{ end_date: '2026-12-24 23:59:59', status: null }, true],
  [{ end_date: '2026-12-24', status: 'paused' }, false],
  [{ end_date: '2026-12-25', status: 'active' }, false],
  [{ end_date: null, status: 'active' }, false],
  [undefined, false],
])('the contract %j is overdue: %s', (contract, overdue) => {
  expect(isContractOverdue(contract)).toBe(overdue);
});

test.each([
  [{ status: 'sent', paid_at: null, due_date: '2026-12-24' }, true],
  [{ status: 'sent', paid_at: null, due_date: '2026-12-25 00:00:00' }, false],
  [{ status: 'sent', paid_at: null, due_date: null }, false],
  [{ status: 'sent', paid_at: '2026-12-25', due_date: '2026-12-24' }, false],
  [{ status: 'open', paid_at: null, due_date: '2026-12-24' }, false],
])('the invoice %j is overdue: %s', (invoice, overdue) => {
  expect(isInvoiceOverdue(invoice)).toBe(overdue);
});
