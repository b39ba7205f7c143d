/*
 * Lays a few changed fields over a registration that passes, then compares the messages from
 * registrationErrors, or undefined when nothing is wrong.
 */
import { expect, test } from 'vitest';
import { registrationErrors } from './registrationErrors.ts';

const right = {
  name: 'Ann Lee',
  company: 'Lee & Co',
  email: 'ann@lee.example',
  password: 'secret',
  confirm_password: 'secret',
};

// With an empty password and "secret" typed to confirm it, both fields fail: the confirmation is
// not empty, so the comparison is what rejects it.
test.each([
  [{}, undefined],
  [{ email: ' <a@b.c> ' }, undefined],
  [
    { name: '  ', company: '\t' },
    { name: 'Name is required.', company: 'Company name is required.' },
  ],
  [{ email: ' ' }, { email: 'Email is required.' }],
  [{ email: 'ann.lee@example' }, { email: 'Incorrect e-mail!' }],
  [{ email: 'ann@ lee.example' }, { email: 'Incorrect e-mail!' }],
  [{ password: 'short', confirm_password: 'short' }, { password: 'Password must be at least 6 characters.' }],
  [{ password: '' }, { password: 'Password is required.', confirm_password: 'Passwords do not match.' }],
  [{ confirm_password: '' }, { confirm_password: 'Please confirm your password.' }],
])('%j', (typed, errors) => {
  expect(registrationErrors({ ...right, ...typed })).toEqual(errors);
});
