/*
 * Checks who is offered for typed text and in which order, down to the ties, which keep the order
 * of the list.
 */
import { expect, test } from 'vitest';
import { findMentions } from './findMentions.ts';

/**
 * The index becomes the id, so both 4 and '4' below mean Mara Lindqvist.
 */
const people = ['Theo Okafor', 'Ottilie Theo', 'Ines Duarte', 'Theodora Lind', 'Mara Lindqvist'].map((name, id) => ({
  id,
  name,
}));

test.each([
  ['', 4, ['Mara Lindqvist', 'Theo Okafor', 'Ottilie Theo', 'Ines Duarte', 'Theodora Lind']],
  ['theo', undefined, ['Theo Okafor', 'Theodora Lind', 'Ottilie Theo']],
  ['LIND', '4', ['Mara Lindqvist', 'Theodora Lind']],
  ['x', 4, []],
])('“@%s” of person %s', (typed, ownId, expected) => {
  expect(findMentions(people, typed, ownId).map(({ name }) => name)).toEqual(expected);
});
