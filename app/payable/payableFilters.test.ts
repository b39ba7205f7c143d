/*
 * Checks which filters the page starts with, by following them from the address and the session
 * storage through startPayableFilters to the query of each tab.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { startPayableFilters, toPayableQuery } from './payableFilters.ts';

beforeEach(() => {
  sessionStorage.clear();
  // Makes January 2027 the current month, from which missing days are filled in.
  vi.setSystemTime('2027-01-15T12:00:00');
  // Vitest runs the returned function after each test.
  return () => vi.useRealTimers();
});

const JANUARY = { is_invoiced: true, start: '2027-01-01', end: '2027-01-31' };
/**
 * The timers have no last day, so theirs becomes 2027-01-31, while the payments' `anytime` leaves
 * out both days.
 */
const KEPT = JSON.stringify({
  timers: { selectedUsers: ['7'], startDate: '2026-12-01T05:00:00.000Z', endDate: '', showPaid: true },
  payments: { startDate: '', endDate: '', anytime: true, notUser: true },
});

test.each([
  ['this month', '', '', [JANUARY, JANUARY]],
  [
    'what the tab has kept, each set on its own',
    '',
    KEPT,
    [
      { ...JANUARY, start: '2026-12-01', user: ['7'], show_paid: true },
      { is_invoiced: true, anytime: true, not_user: true },
    ],
  ],
  [
    'the address alone, for all tabs',
    '?user=7,9&start=2026-11-01&show_paid=1',
    KEPT,
    Array(2).fill({ ...JANUARY, start: '2026-11-01', user: ['7', '9'], show_paid: true }),
  ],
  ['all users, whatever is excluded', '?user=0&not_user=1', '', Array(2).fill({ ...JANUARY, user: ['0'] })],
  ['all time, without days', '?anytime=1&start=2026-11-01', '', Array(2).fill({ is_invoiced: true, anytime: true })],
])('the page begins with %s', (_, address, kept, queries) => {
  history.replaceState(null, '', `/payable${address}`);
  // Has to be set before the filters are started, as they are read from there during that call.
  sessionStorage.setItem('report_filters_payable', kept);
  const { timers, payments } = startPayableFilters();
  expect([timers, payments].map(toPayableQuery)).toEqual(queries);
});
