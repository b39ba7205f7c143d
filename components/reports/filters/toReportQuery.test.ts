/*
 * Compares whole queries as JSON text, built from a panel's starting filters with a fixed period
 * and the changes of each case. That makes the order of keys and of client ids part of what is
 * checked.
 */
import { expect, test } from 'vitest';
import type { ReportFilters } from './reportFilters.ts';
import { ANYTIME } from './reportPeriods.ts';
import { startFilters } from './startFilters.ts';
import { toReportQuery } from './toReportQuery.ts';

/**
 * Dental pays for kids and annex; other has a payer that no case chooses, so it must never be
 * added.
 */
const CLIENTS = [
  { id: 'kids', billable_client_id: 'dental' },
  { id: 'dental', billable_client_id: null },
  { id: 'annex', billable_client_id: 'dental' },
  { id: 'other', billable_client_id: 'birch' },
];
/**
 * Takes the place of the current month, which `startFilters` would bring in.
 */
const MAY = { startDate: '2024-05-01', endDate: '2024-05-31' };
const PERIOD = { start: '2024-05-01', end: '2024-05-31' };

// Billed clients follow the chosen ones in the order of `CLIENTS`, and annex, when chosen itself,
// is not repeated.
test.each<[string, Partial<ReportFilters>, object]>([
  ['nothing chosen', {}, { ...PERIOD, show_reviewed: 0 }],
  [
    'a client that pays for two others',
    { selectedClients: ['dental'], notClient: true },
    { not_client: true, client: ['dental', 'kids', 'annex'], ...PERIOD, show_reviewed: 0 },
  ],
  [
    'one of the two chosen as well',
    { selectedClients: ['annex', 'dental'] },
    { client: ['annex', 'dental', 'kids'], ...PERIOD, show_reviewed: 0 },
  ],
  ['every client', { selectedClients: ['0'] }, { client: ['0'], ...PERIOD, show_reviewed: 0 }],
  [
    'no period',
    { ...ANYTIME, selectedProjects: ['p1'], selectedUsers: ['7'], showInvoiced: true, showReviewed: true },
    {
      project: ['p1'],
      user: ['7'],
      use_start_date: false,
      use_end_date: false,
      anytime: true,
      show_invoiced: true,
      show_reviewed: 1,
    },
  ],
  ['a day that is missing', { startDate: '' }, { ...PERIOD, start: '', show_reviewed: 0 }],
])('%s', (_, changes, expected) => {
  const query = toReportQuery({ ...startFilters('invoiceable'), ...MAY, ...changes }, CLIENTS);
  expect(JSON.stringify(query)).toBe(JSON.stringify(expected)); // in this order
});
