/*
 * Checks that the callback gets the index in a list and the key in a record, and that null gives
 * an empty list.
 */
import { expect, test } from 'vitest';
import { mapObjects } from './mapObjects.ts';

test('lists and records are mapped, anything else is empty', () => {
  expect(mapObjects(['a', 'b'], (value, index) => value + index)).toEqual(['a0', 'b1']);
  expect(mapObjects({ x: 1, y: 2 }, (value, key) => key + value)).toEqual(['x1', 'y2']);
  expect(mapObjects(null, String)).toEqual([]);
});
