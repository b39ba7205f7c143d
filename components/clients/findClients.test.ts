/*
 * Runs a table of searches through findClients, then passes what was listed to newClientName, so
 * each row checks both results together.
 */
import { expect, test } from 'vitest';
import { findClients, newClientName } from './findClients.ts';

const CLIENTS = [
  { name: 'Kestrel Outdoor', status: 'active' },
  { name: 'Birch', status: 'new' },
  { name: 'Old Birch', status: 'archived' },
  { name: 'Harbour Lane', status: 'churn-risk' },
  { name: '', status: 'active' },
] as const;

test.each([
  ['', true, ['Kestrel Outdoor', 'Birch', 'Harbour Lane'], ''],
  ['bIRCH ', true, ['Birch'], ''],
  ['irc', false, ['Birch', 'Old Birch'], 'irc'],
  ['old birch', true, [], 'old birch'],
  ['  ', true, ['Kestrel Outdoor', 'Birch', 'Harbour Lane'], ''],
])('"%s" (only current ones: %s) lists %j and offers to create "%s"', (search, onlyCurrent, names, newName) => {
  const listed = findClients(CLIENTS, search, onlyCurrent);
  // For 'old birch' among current clients nothing is listed, as that one is archived, so its name
  // is still offered.
  expect(listed.map(({ name }) => name)).toEqual(names);
  expect(newClientName(search, listed)).toBe(newName);
});
