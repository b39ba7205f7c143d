/*
 * Checks both directions of the stored filters: that damaged or partial text falls back to the
 * usual filters field by field, and that storing does nothing for a session other than the
 * browser's.
 */
import { beforeEach, expect, test } from 'vitest';
import { startSession } from '#core/session/session.ts';
import { sampleUserData } from '#testing/samples/person.ts';
import { type ExpenseFilters, USUAL_FILTERS } from './expenseFilters.ts';
import { readFilters, storeFilters } from './filterStorage.ts';

beforeEach(() => localStorage.clear());

test.each<[stored: string, shown: Partial<ExpenseFilters>]>([
  ['no JSON', {}],
  ['null', {}],
  ['{"sortBy":"amount"}', { sortBy: 'amount' }],
  [
    '{"kindFilter":"none","statusFilter":"late","minAmount":5,"search":" map "}',
    { kindFilter: 'none', search: ' map ' },
  ],
])('filters that were kept as %s are read as far as they are some', (stored, shown) => {
  // Written directly, because `storeFilters` wouldn't produce such text. In the last row "late" is
  // no choice and 5 is no text, so both fall back, while " map " keeps its spaces.
  localStorage.setItem('expenses:filters', stored);
  expect(readFilters()).toEqual({ ...USUAL_FILTERS, ...shown });
});

test('filters are kept for the person in their company alone', () => {
  const session = sampleUserData();
  startSession(session);
  const chosen = { ...USUAL_FILTERS, search: 'hosting' };
  storeFilters(chosen, session);
  storeFilters({ ...chosen, search: 'draws' }, { ...session, user_id: 99 });
  expect(readFilters()).toEqual(chosen);
  startSession({ ...session, user_id: 99 });
  expect(readFilters()).toEqual(USUAL_FILTERS);
});
