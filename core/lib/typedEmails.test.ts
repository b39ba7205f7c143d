import { expect, test } from 'vitest';
import { findFaultyEmails, parseInviteEmails, withoutEmail, withoutNames } from './typedEmails.ts';

test.each([
  ['', [], []],
  [' \n, ', [], []],
  ['ann@new.test, bo@new.test', ['ann@new.test', 'bo@new.test'], []],
  ['ann@new.test\n\tbo@new.test,,ann@new.test', ['ann@new.test', 'bo@new.test', 'ann@new.test'], []],
  ['Ann ann@new.test bo@new a@b@c.test', ['ann@new.test'], ['Ann', 'bo@new', 'a@b@c.test']],
  ['Ann Lee <ann@new.test>; <bo@new.test>', ['ann@new.test', 'bo@new.test'], ['Ann', 'Lee']],
  ['ann@new.test，bo@new.test、李', ['ann@new.test', 'bo@new.test'], ['李']],
])('the text %j holds the addresses %j, and %j', (text, addresses, others) => {
  expect([parseInviteEmails(text), findFaultyEmails(text)]).toEqual([addresses, others]);
});

test.each([
  ['ann@new.test', 'ann@new.test', ''],
  ['ann@new.test, bo@new.test', 'ann@new.test', 'bo@new.test'],
  ['ann@new.test,\nbo@new.test\n', 'bo@new.test', 'ann@new.test'],
  ['bo@new.test\nann@new.test\nann@new.test', 'ann@new.test', 'bo@new.test\nann@new.test'],
  ['<ann@new.test>; <bo@new.test>', 'ann@new.test', 'bo@new.test'],
  ['Ann Lee <ann@new.test>; bo@new.test', 'ann@new.test', 'Ann Lee bo@new.test'],
])('of %j, %s leaves %j', (text, email, left) => expect(withoutEmail(text, email)).toBe(left));

test.each([
  ['Ann Lee <ann@new.test>; "Young, Bo" <bo@new.test>', 'ann@new.test; bo@new.test'],
  ['cy@new.test Ann <ann@new.test>,李 <li@new.test>', 'cy@new.test ann@new.test,li@new.test'],
  ['Ann Lee\n<ann@new.test> Bo <bo@new>', 'Ann Lee\n<ann@new.test> bo@new'],
])('%j without names is %j', (text, addresses) => expect(withoutNames(text)).toBe(addresses));
