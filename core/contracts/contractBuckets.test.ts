/*
 * Checks which bucket a contract falls into for June 2026, and how the buckets are filled and
 * ordered. Overdue contracts depend on today, so the clock stands still at noon on 20 June.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { sampleContract } from '#testing/samples/contract.ts';
import { contractBucket, fillBuckets } from './contractBuckets.ts';

beforeEach(() => void vi.useFakeTimers({ now: new Date(2026, 5, 20, 12), toFake: ['Date'] }));
afterEach(() => void vi.useRealTimers());

// Being overdue wins over being new, unless the contract is closed. An end date of today is not
// overdue yet, and 23:30 on the last day still counts as June.
test.each([
  ['attention', { created_at: '2026-06-02 09:00:00', end_date: '2026-06-10', status: null }],
  ['new', { created_at: '2026-06-02 09:00:00', end_date: '2026-06-10', status: 'closed' }],
  ['new', { created_at: '2026-06-30 23:30:00', invoiced_amount: 500 }],
  ['established', { invoiced_amount: 0.01, end_date: '2026-06-20' }],
  ['nurturing', { invoiced_amount: 0 }],
  ['nurturing', { invoiced_amount: null }],
] as const)('%s: %o', (bucket, fields) => {
  expect(contractBucket(sampleContract(fields), '2026-06')).toBe(bucket);
});

test('each bucket has its own order, ties stay as they came, and an empty one is left out', () => {
  const contracts = [
    { id: 1, created_at: '2026-06-02 09:00:00' },
    { id: 2, created_at: '2026-06-12 09:00:00' },
    { id: 3, client_name: 'Juniper' },
    { id: 4, client_name: 'Émile' },
    { id: 5, client_name: 'Juniper' },
    { id: 6 },
    { id: 7, end_date: '2026-06-10' },
    { id: 8, end_date: '2026-05-10' },
  ].map(sampleContract);
  // Newest first, then by client, then the earliest end date. The collator sorts É like E, so
  // Émile precedes Juniper, and the tied 3 and 5 keep their order.
  const buckets = fillBuckets(contracts, '2026-06');
  expect(buckets.map(({ key, contracts: inIt }) => [key, ...inIt.map(({ id }) => id)])).toEqual([
    ['new', 2, 1],
    ['nurturing', 6, 4, 3, 5],
    ['attention', 8, 7],
  ]);
});
