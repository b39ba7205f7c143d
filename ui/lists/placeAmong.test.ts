/*
 * Checks at which index reading goes on after a list's rows have changed.
 */
import { expect, test } from 'vitest';
import { placeAmong } from './placeAmong.ts';

const rows = (ids: string) => [...ids].map((id) => ({ id }));

// In "abxy" nothing from "d" on is left; "b" is the nearest before it, at 1, so the place is 2.
test.each([
  ['rows above are gone', 'abcdef', 'cdef', 3, 1],
  ['they are back', 'cdef', 'abcdef', 1, 3],
  ['the row itself is gone as well', 'abcdef', 'aef', 3, 1],
  ['all from there on are gone', 'abcdef', 'abxy', 3, 2],
  ['all are gone, and others there', 'abcdef', 'uvwxyz', 3, 0],
])('who reads a list goes on where it was when %s', (_, before, now, index, place) => {
  expect(placeAmong(rows(now), rows(before), index)).toBe(place);
});
