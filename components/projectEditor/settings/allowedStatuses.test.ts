/*
 * Runs toggleStatus for one press per row, with and without a saved list.
 */
import { expect, test } from 'vitest';
import { toggleStatus } from './allowedStatuses.ts';

const ALL = ['open', 'hold', 'closed'];

test.each([
  ['a project that allows all loses one', 'hold', [], '', ['open', 'closed']],
  ['and allows all again, later ones too', 'hold', ['open', 'closed'], '', []],
  ['a list that was chosen stays one', 'hold', ['open', 'closed'], 'open,hold,closed', ['open', 'closed', 'hold']],
  ['one more', 'open', ['closed'], 'closed', ['closed', 'open']],
])('%s', (_, value, own, saved, expected) => {
  // Order counts here: a status allowed again goes to the end, not to its place in ALL.
  expect(toggleStatus(value, own, ALL, saved)).toEqual(expected);
});
