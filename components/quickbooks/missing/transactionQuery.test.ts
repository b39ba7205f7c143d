/*
 * Checks that typed fields become the right query, and that faulty ones are blamed by name.
 */
import { expect, test } from 'vitest';
import { findQueryErrors, NOTHING_SOUGHT, toTransactionQuery } from './transactionQuery.ts';

test.each([
  [{}, undefined],
  [{ days: '5', vendor: ' ' }, undefined],
  [{ vendor: ' bay ' }, { vendor: 'bay', days: 3 }],
  [{ amount: '0' }, { amount: 0, days: 3 }],
  [
    { amount: '$1,250.00', days: '0' },
    { amount: 1250, days: 0 },
  ],
  [
    { date: '2026-03-02', days: '' },
    { date: '2026-03-02', days: 3 },
  ],
])('%o asks for %o', (typed, query) => {
  // Each case changes only some fields of the empty form, so the days are "3" unless it says
  // otherwise.
  const sought = { ...NOTHING_SOUGHT, ...typed };
  expect(findQueryErrors(sought)).toEqual({});
  expect(toTransactionQuery(sought)).toEqual(query);
});

test.each([
  [{ amount: '90,10' }, 'amount'],
  [{ amount: '-5' }, 'amount'],
  [{ days: '31' }, 'days'],
  [{ days: '1.5' }, 'days'],
])('%o is not sent', (typed, field) => {
  // The whole list of keys is compared: no other field may be blamed along with it.
  expect(Object.keys(findQueryErrors({ ...NOTHING_SOUGHT, ...typed }))).toEqual([field]);
});
