/*
 * Runs short sequences of typing, generating and copying over a plain Passwords value, and checks
 * which earlier passwords are left in former.
 */
import { expect, test } from 'vitest';
import { keepCopied, openPasswords, type Passwords, replacePassword } from './generatedPassword.ts';

/**
 * keepCopied returns former alone, so it is spread over the rest to get a whole Passwords for the
 * next step.
 */
const copy = (now: Passwords) => ({ ...now, ...keepCopied(now) });
const type = (now: Passwords, password: string) => ({ ...now, password });

// In the last row "typed" differs from the empty generated and is kept, while "a" equals generated
// and is dropped.
test.each<[string, string, (stored: Passwords) => Passwords, readonly string[]]>([
  ['is generated once', 'stored', (now) => replacePassword(now, 'new'), ['stored']],
  ['is generated three times', 'stored', (now) => ['a', 'b', 'c'].reduce(replacePassword, now), ['stored']],
  ['is typed, then generated', 'stored', (now) => replacePassword(type(now, 'typed'), 'new'), ['stored', 'typed']],
  [
    'is generated and copied, then generated',
    'stored',
    (now) => replacePassword(copy(replacePassword(now, 'a')), 'b'),
    ['stored', 'a'],
  ],
  ['is generated for a new login', '', (now) => replacePassword(now, 'new'), []],
  ['was typed for a new login', '', (now) => replacePassword(replacePassword(type(now, 'typed'), 'a'), 'b'), ['typed']],
])('what can still be copied when a password %s', (_, stored, steps, former) => {
  expect(steps(openPasswords(stored)).former).toEqual(former);
});
