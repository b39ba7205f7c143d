/*
 * Checks the plain score of a name against another, then what `nameFinder` makes of such scores
 * when it chooses among several items.
 */
import { expect, test } from 'vitest';
import { nameFinder, scoreName } from './matchNames.ts';

// A first word needs at least three letters to count as a start: "john" gives 0.7 with "Johnny
// Appleseed", while "jo" gives 0.
test.each([
  ['acme', 'Acme', 1],
  ['Jose  Núñez ', 'José Nunez', 1],
  ['Андрей', 'АНДРЕЙ', 1],
  ['acme', 'Acme Corp', 0.8],
  ['acme', 'ac', 0.8],
  ['王', '王小明', 0.8],
  ['john smith', 'Johnny Appleseed', 0.7],
  ['jo smith', 'Johnny Appleseed', 0],
  ['  ', 'Acme', 0],
  ['acme', '', 0],
])('"%s" fits "%s" by %d', (written, name, score) => {
  expect(scoreName(written, name)).toBe(score);
});

/**
 * "Sam Leeds" stands before "Sam Lee", so the exact match must beat an earlier 0.8. The two named
 * "Bo Diaz" show that even a score of 1 drops to 0.5 when it is shared.
 */
const TEAM = [
  { id: 1, name: 'Sam Leeds', acronym: null },
  { id: 2, name: 'Sam Lee', acronym: null },
  { id: 3, name: 'Ada Byron', acronym: 'SLX' },
  { id: 4, name: 'Bo Diaz', acronym: null },
  { id: 5, name: 'Bo Diaz', acronym: null },
];
test.each([
  ['the same name wins over a longer one', 'sam lee', 2, 1],
  ['an acronym counts as a name', 'slx', 3, 1],
  ['one letter is enough, but not for sure', 'y', 3, 0.6],
  ['the first word is that of somebody else, too', 'Ada Moss', 3, 0.6],
  ['the file says more', 'Ada Byron 2', 3, 0.6],
  ['a whole word is sure', 'byron', 3, 0.8],
  ['several fit equally well: the first, but not for sure', 'sam', 1, 0.5],
  ['two people of one name', 'Bo Diaz', 4, 0.5],
  ['nobody', 'Zoë', undefined, 0],
  ['no name', undefined, undefined, 0],
])('%s', (_, written, id, confidence) => {
  const match = nameFinder(TEAM, ({ name, acronym }) => [name, acronym])(written);
  expect([match.item?.id, match.confidence]).toEqual([id, confidence]);
});
