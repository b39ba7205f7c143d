/*
 * Checks the grouping, the order by name and the leaving out of inactive users.
 */
import { expect, test } from 'vitest';
import { getAllUsers } from './getAllUsers.ts';

test('the people of a project stand apart, and nobody who left is shown', () => {
  const user = (id: number, name: string, status: 'active' | 'inactive' = 'active') => ({ id, name, status });
  const users = [user(1, 'Zoë'), user(2, 'émile'), user(3, 'Bob'), user(4, 'Gone', 'inactive'), user(5, 'Ada')];
  // User 4 is named among the people but is inactive, so being listed doesn't bring them back.
  const { mainUsers, otherUsers } = getAllUsers(users, [{ id: 1 }, { id: 4 }], [{ company_user_id: 2 }]);
  expect([mainUsers, otherUsers].map((group) => group.map(({ name }) => name))).toEqual([
    ['émile', 'Zoë'],
    ['Ada', 'Bob'],
  ]);
});
