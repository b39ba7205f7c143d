/*
 * Pins how signInError tidies a reason and cuts it by whole characters, not halves.
 */
import { expect, test } from 'vitest';
import { signInError } from './signInError.ts';

test.each([
  ['access_denied', 'access denied'],
  [' \u202Eno\n\tcalendar_ ', 'no calendar'],
  ['🗓'.repeat(200), `${'🗓'.repeat(100)}…`],
])('%j reads %j', (reason, text) => {
  expect(signInError(reason)).toBe(text);
});
