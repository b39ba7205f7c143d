import { expect, test } from 'vitest';
import { noticeOf, type Refusal } from './refusal.ts';

test.each<[string, Refusal, string | undefined]>([
  ['the reason', { message: 'The invoice is paid.' }, 'The invoice is paid.'],
  ['that there was none', {}, 'Not saved.'],
  ['nothing more than its field', { errors: { name: ['Too long.', 'Taken.'] } }, undefined],
  ['a message once', { message: 'Too long.', errors: { name: ['Too long.'] } }, undefined],
  ['a message of its own', { message: 'Nothing was saved.', errors: { name: 'Too long.' } }, 'Nothing was saved.'],
  ['what has no field', { message: 'Invalid', errors: { name: ['Taken.'], token: ['Run out.'] } }, 'Run out.'],
  ['nothing to who was asked and said no', { isOwnChoice: true }, undefined],
  ['nothing after a sign-out', { message: 'Sign in.', signedOut: true }, undefined],
])('a form says %s', (_, refusal, notice) => {
  expect(noticeOf(refusal, ['name', 'url'], 'Not saved.')).toBe(notice);
});
