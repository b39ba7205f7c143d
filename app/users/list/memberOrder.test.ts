/*
 * Checks the order of the members, both when they are loaded and after later changes.
 */
import { expect, it } from 'vitest';
import { sampleCompanyUser } from '#testing/samples/person.ts';
import { byNameAtLoad, nameMembers } from './memberOrder.ts';

const member = (id: number, name: string) => sampleCompanyUser({ id, name });
const names = (members: readonly { readonly name: string }[]) => members.map(({ name }) => name);

it('sorts by name, those without one first', () => {
  // The empty name is sorted first and filled in afterwards; the other way round, "Anonymous2"
  // would come after "Ada".
  const loaded = nameMembers([member(1, 'Zoe'), member(2, ''), member(3, 'Ada')]);
  expect(names(loaded)).toEqual(['Anonymous2', 'Ada', 'Zoe']);
});

it('keeps everybody in place who gets another name, with newcomers above them', () => {
  const loaded = nameMembers([member(1, 'Zoe'), member(3, 'Ada')]);
  // Ada keeps place 0 and Bea takes over Zoe's 1. Max and Lee have none, so the later one leads.
  const now = [member(1, 'Bea'), member(3, 'Ada'), member(4, 'Max'), member(5, 'Lee')];
  expect(names(byNameAtLoad(now, loaded))).toEqual(['Lee', 'Max', 'Ada', 'Bea']);
  expect(names(byNameAtLoad(now, undefined))).toEqual(['Ada', 'Bea', 'Lee', 'Max']);
});
