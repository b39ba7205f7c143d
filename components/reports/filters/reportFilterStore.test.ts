/*
 * Follows filters through the address and the tab's storage, and on to what a panel starts with.
 * The first tests take reading, writing and conversion one by one; the later ones combine them
 * through `startFilters`. They share the real `location`, `history` and `sessionStorage`, so each
 * test sets the address it depends on.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import {
  getInitialClientProjectFilters,
  loadReportFilters,
  readReportFiltersFromUrl,
  reportFiltersToQuery,
  saveReportFilters,
  writeReportFiltersToUrl,
} from './reportFilterStore.ts';
import { ANYTIME } from './reportPeriods.ts';
import { startFilters } from './startFilters.ts';

/**
 * The state is a marker, by which a later test sees that writing filters leaves it alone.
 */
const open = (address: string) => history.replaceState({ idx: 3 }, '', address);

beforeEach(() => sessionStorage.clear());
// Undoes the time zone and the clock that single tests set.
afterEach(() => {
  vi.unstubAllEnvs();
  vi.useRealTimers();
});

// A key that is present but empty still counts: "user=" gives an empty list, while an address with
// only `task_id` gives nothing.
test.each([
  ['/invoiceable', undefined],
  ['/invoiceable?task_id=5', undefined],
  [
    '/invoiceable?task_id=5&client=a,b&user=&start=2024-05-01&anytime=true&show_paid=1&use_end_date=0&not_user=no',
    {
      client: ['a', 'b'],
      user: [],
      start: '2024-05-01',
      anytime: true,
      show_paid: true,
      use_end_date: false,
      not_user: false,
    },
  ],
])('%s', (address, expected) => {
  open(address);
  expect(readReportFiltersFromUrl()).toEqual(expected);
});

test('filters replace those in the address, beside its other keys and in the same step of the history', () => {
  open('/invoiceable?client=a&task_id=5&show_paid=1&not_user=1#top');
  const steps = history.length;
  writeReportFiltersToUrl({ client: ['b', 'c'], project: [], start: '', end: '2024-05-31', use_start_date: false });
  expect(location.hash).toBe('#top');
  // `show_paid` and `not_user` are gone because all filter keys are deleted first. The empty list
  // and the empty start write nothing, but false is written as "0", since a missing
  // `use_start_date` reads as true.
  expect(Object.fromEntries(new URLSearchParams(location.search))).toEqual({
    task_id: '5',
    client: 'b,c',
    end: '2024-05-31',
    use_start_date: '0',
  });
  expect([history.length, history.state]).toEqual([steps, { idx: 3 }]);
});

// Only departures from the plain state are written; a start day that is switched off is left out
// even though it is set.
test.each([
  [
    { ...ANYTIME, selectedUsers: ['7'] },
    { user: ['7'], use_start_date: false, use_end_date: false, anytime: true },
  ],
  [
    { selectedClients: ['a'], startDate: '2024-05-01', endDate: '', notClient: true, showPaid: true },
    { client: ['a'], start: '2024-05-01', not_client: true, show_paid: true },
  ],
  [
    { useStartDate: false, startDate: '2024-05-01', showReviewed: true },
    { use_start_date: false, show_reviewed: true },
  ],
])('%j goes into the address as %j', (filters, expected) => {
  expect(reportFiltersToQuery(filters)).toEqual(expected);
});

test.each(['Pacific/Auckland', 'America/Los_Angeles', 'UTC'])('in %s a saved day stays the same day', (zone) => {
  vi.stubEnv('TZ', zone);
  // The second form is local midnight as an instant: in Auckland that is 2024-04-30T12:00Z, so
  // cutting off its first ten characters would give the wrong day.
  for (const startDate of ['2024-05-01', new Date(2024, 4, 1).toISOString()]) {
    saveReportFilters('invoiceable', { startDate, endDate: '' });
    expect(loadReportFilters('invoiceable')).toEqual({ startDate: '2024-05-01', endDate: '' });
  }
});

test('storage that holds nonsense or refuses counts as empty', () => {
  // The first fails to parse; the other two parse, but to no object.
  for (const text of ['{', 'null', '5']) {
    sessionStorage.setItem('report_filters_payable', text);
    expect(loadReportFilters('payable')).toBeUndefined();
  }
  vi.stubGlobal('sessionStorage', undefined);
  saveReportFilters('payable', {});
  expect(loadReportFilters('payable')).toBeUndefined();
});

test('a panel starts from its address alone, else from what the tab kept, else with this month', () => {
  vi.setSystemTime('2024-03-15T12:00:00');
  saveReportFilters('invoiceable', { selectedClients: ['a'], selectedProjects: ['p'], notUser: true, startDate: '' });

  open('/invoiceable');
  // The days come from the clock set above, 15 March.
  const month = { startDate: '2024-03-01', endDate: '2024-03-31', useStartDate: true, isActiveClient: true };
  expect(startFilters('timer-review')).toMatchObject({ ...month, selectedClients: [], notUser: false });
  expect(startFilters('invoiceable')).toMatchObject({ ...month, startDate: '', selectedClients: ['a'], notUser: true });
  expect(getInitialClientProjectFilters('invoiceable')).toEqual({ clients: ['a'], projects: ['p'] });

  // What the tab kept is ignored altogether, and the unreadable end falls back to 31 March.
  open('/invoiceable?start=2024-02-05&end=soon&use_end_date=0');
  expect(startFilters('invoiceable')).toMatchObject({
    ...month,
    startDate: '2024-02-05',
    useEndDate: false,
    selectedClients: [],
    notUser: false,
  });
  expect(getInitialClientProjectFilters('invoiceable')).toEqual({ clients: [], projects: [] });
});

// Days from a link are saved only if the tab had kept the same ones. With nothing kept, February
// is dropped on saving and the next visit begins with March; with February kept, it counts as
// chosen and stays.
test.each([
  ['2024-03-01', 'after a link to February', {}],
  ['2024-02-01', 'after a reload of the chosen February', { startDate: '2024-02-01', endDate: '2024-02-29' }],
])('the next visit begins on %s %s', (start, _, kept) => {
  vi.setSystemTime('2024-03-15T12:00:00');
  saveReportFilters('invoiceable', kept);
  open('/invoiceable?start=2024-02-01&end=2024-02-29&not_user=1');
  const linked = startFilters('invoiceable');
  expect(linked.startDate).toBe('2024-02-01');
  saveReportFilters('invoiceable', linked);

  open('/invoiceable');
  // `notUser` came with the link and is kept in both cases, as only the period depends on having
  // been chosen.
  expect(startFilters('invoiceable')).toMatchObject({ startDate: start, notUser: true });
});
