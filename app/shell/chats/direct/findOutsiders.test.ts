/*
 * Checks whom the mentions in a text yield, in order and without duplicates, given one person who
 * is in the chat already.
 */
import { expect, test } from 'vitest';
import { findOutsiders } from './findOutsiders.ts';

const people = ['Tomas Vidal', 'Tom Reed', 'Priya Nair', 'Zoë Ångström', '李雷', 'Tom'].map((name, id) => ({
  id,
  name,
}));
const members = [{ id: 2 }];

test.each([
  ['Ask @Tom Reed about it', ['Tom Reed']],
  ['Ask @tomas, please', ['Tomas Vidal']],
  ['@Tom: look', ['Tom']],
  ['@Tomas please look', []], // two words are one name
  ['@Priya Nair is here already', []],
  ['@Zoë Ångström @李雷', ['Zoë Ångström', '李雷']],
  ['Write to info@tomas.test', []],
  ['@Tom Reed and @Tom Reed', ['Tom Reed']],
])('%s', (text, names) => {
  expect(findOutsiders(text, people, members).map(({ name }) => name)).toEqual(names);
});
