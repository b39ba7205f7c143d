/*
 * Pins how a click replaces or toggles the chosen ids, with the number 7 matched as text and '0'
 * never beside another id.
 */
import { expect, test } from 'vitest';
import { chooseEntry } from './choices.ts';

test.each([
  [['a', 'b'], 'c', false, ['c']],
  [['a'], 'a', false, ['a']],
  [['a'], 7, true, ['a', '7']],
  [['a', '7'], 7, true, ['a']],
  [['0'], 'a', true, ['a']],
  [['a'], '0', true, ['0']],
  [['0'], '0', false, []],
])('with %j chosen, a click on %j (adding: %s) gives %j', (chosen, id, isAdding, expected) => {
  expect(chooseEntry(chosen, id, isAdding)).toEqual(expected);
});
