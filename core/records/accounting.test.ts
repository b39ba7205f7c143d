/*
 * Checks that the readers of QuickBooks records settle loosely typed answers into one form, such
 * as ids as text and counts as numbers.
 */
import { expect, test } from 'vitest';
import { expenseMappings, quickBooksAccount, quickBooksCustomer, quickBooksInvoice, syncPhase } from './accounting.ts';
import type { Reader } from './record.ts';

// Any truthy error that is no text gets the fixed sentence, while `false` reads as null, meaning
// no failure. A date that is no recognised day is kept as written.
test.each<[what: string, reader: Reader<object>, sent: object, read: object]>([
  ['counts as text', syncPhase, { created: '2', linked: null }, { created: 2, linked: null }],
  ['a failure without words', syncPhase, { error: { code: 3 } }, { error: 'QuickBooks gave no reason.' }],
  ['no failure', syncPhase, { created: 1, error: false }, { created: 1, error: null }],
  ['an account with a number for its id', quickBooksAccount, { id: 70 }, { id: '70' }],
  ['the same where it was chosen', expenseMappings, { labor: { id: 70 } }, { labor: { id: '70' } }],
  ['a phone as a number', quickBooksCustomer, { qb_id: 1, phone: 5550184 }, { qb_id: '1', phone: '5550184' }],
  ['a day with its time', quickBooksInvoice, { qb_id: 1, date: '2026-03-02T00:00:00-08:00' }, { date: '2026-03-02' }],
  ['a day in other words', quickBooksInvoice, { qb_id: 1, date: 'March 2' }, { date: 'March 2' }],
])('reads %s', (_, reader, sent, read) => {
  // `toMatchObject` compares just the keys listed in `read`, so a case can leave out the rest of
  // the record.
  expect(reader.read(sent, () => {}, '')).toMatchObject(read);
});
