/*
 * Checks where a session begins. A table pairs a role and a pattern of pages with the expected
 * path, and a separate case covers a session that carries two different roles.
 */
import { expect, test } from 'vitest';
import type { UserData } from '#core/records/person.ts';
import { landingPath } from './landingPath.ts';

/**
 * Matches every link that has at least one character.
 */
const EVERY_PAGE = /./;

test.each<[role: UserData['role'], pages: RegExp, path: string]>([
  ['admin', EVERY_PAGE, '/user-tasks'],
  ['user', EVERY_PAGE, '/my-tasks'],
  ['guest_user', EVERY_PAGE, '/projects'],
  ['admin', /home|projects/, '/home'],
  ['user', /home|projects/, '/projects'],
  ['guest_user', /home/, '/'],
])('%s with the pages %s begins at %s', (role, pages, path) => {
  expect(landingPath({ role }, { hasPage: (link) => pages.test(link) })).toBe(path);
});

test('an owner whose session has another role begins as an owner', () => {
  // The role inside companyUser outranks the one beside it: admin leads to /user-tasks, where user
  // would give /my-tasks.
  const session = { role: 'user', companyUser: { user_role: 'admin' } } as const;
  expect(landingPath(session, { hasPage: () => true })).toBe('/user-tasks');
});
