/*
 * Checks redirectFor with the routes that routeAt finds for real paths, so the table also depends
 * on which routes are marked public. An expected undefined means that the person may stay. The
 * last test passes the route by hand.
 */
import { expect, test } from 'vitest';
import type { UserData } from '#core/records/person.ts';
import { routeAt } from '../routeAt.ts';
import { redirectFor } from './redirectFor.ts';

type Role = UserData['role'];

// The groups are nobody signed in, pages by role, and the two starting paths. Capitals make no
// difference: /Invoices/7 is refused like /invoices. A user at /home is led to /my-tasks instead
// of /403, while an admin may stay there.
test.each<[path: string, role: Role | undefined, to: string | undefined]>([
  ['/projects', undefined, '/login'],
  ['/', undefined, '/login'],
  ['/nowhere', undefined, '/login'],
  ['/register/', undefined, undefined],
  ['/reset-password/a.b-c', undefined, undefined],
  ['/google-auth-success', undefined, undefined],
  ['/cli-login', undefined, undefined],
  ['/not/login', undefined, '/login'],

  ['/login', 'user', undefined],
  ['/settings', 'guest_user', undefined],
  ['/invoices', 'user', '/403'],
  ['/Invoices/7', 'user', '/403'],
  ['/invoice/7', 'user', undefined],
  ['/invoices', 'admin', undefined],
  ['/job-board', 'guest_user', '/403'],
  ['/daily-report', 'user', undefined],
  ['/projects/1/tasks', 'guest_user', undefined],
  ['/Vault', 'guest_user', '/403'],
  ['/vault', 'user', undefined],
  ['/contracts-demo', 'user', '/403'],
  ['/clients/pipeline', 'user', '/403'],

  ['/', 'admin', '/user-tasks'],
  ['/', 'guest_user', '/projects'],
  ['/home', 'admin', undefined],
  ['/home', 'user', '/my-tasks'],
])('%s leads %s to %s', (path, role, to) => {
  // Without a role the session itself is undefined, which stands for nobody being signed in.
  expect(redirectFor(path, routeAt(path), role && { role })).toBe(to);
});

test('a public page is refused to nobody; an owner whose session has another role begins as an owner', () => {
  expect(redirectFor('/clients/invoices/t0ken', { isPublic: true }, { role: 'user' })).toBeUndefined();
  expect(redirectFor('/', {}, { role: 'user', companyUser: { user_role: 'admin' } })).toBe('/user-tasks');
});
