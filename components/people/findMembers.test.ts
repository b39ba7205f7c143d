import { expect, test } from 'vitest';
import { findMembers } from './findMembers.ts';

const MEMBERS = [
  { id: 1, name: 'Joanna Reed' },
  { id: 2, name: 'Ann Marsh' },
  { id: 3, name: null },
  { id: 4, name: 'Susanna Lind' },
  { id: 5, name: 'anna Quist' },
  { id: 6, name: 'Łukasz Gømez' },
];

test.each([
  ['', undefined, [1, 2, 4, 5, 6]],
  ['', '4', [4, 1, 2, 5, 6]],
  ['ANN', undefined, [2, 5, 1, 4]],
  ['ann', 4, [4, 2, 5, 1]],
  ['reed', 4, [1]],
  ['luk', 4, [6]],
  ['GÓMEZ', 4, [6]],
  ['nobody', 4, []],
])('"%s", sought by %s, finds %j', (search, viewerId, ids) => {
  expect(findMembers(MEMBERS, search, viewerId).map(({ id }) => id)).toEqual(ids);
});
