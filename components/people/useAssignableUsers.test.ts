/*
 * Renders the hook with one small company and checks what it offers to different viewers: the
 * people who can be assigned, in groups or as a flat list, and the people who can be mentioned.
 * The sample data holds the awkward cases, and the table varies the viewer, the order and who is
 * assigned already. The last test checks the identity of the list rather than its content.
 */
import { renderHook } from '@testing-library/react';
import { expect, test } from 'vitest';
import type { CompanyRole, CompanyUser } from '#core/records/person.ts';
import { useAssignableUsers } from './useAssignableUsers.ts';

const user = (id: number, user_role: CompanyRole = 'user', status: CompanyUser['status'] = 'active') => ({
  id,
  user_role,
  status,
});

const companyUsers = [
  user(1, 'guest_user'),
  user(2),
  user(3, 'user', 'inactive'),
  user(4, 'admin'),
  user(5, 'guest_user'),
  user(6),
  user(3), // a repeated id, whose first record counts
];
/**
 * The forms that have to match: a membership whose company_user_id 5 counts instead of its own id
 * 90, a hole, a bare member id, and the string '4' for the number 4. Member 3 is in the project
 * but shows up nowhere, as the first record with that id is inactive.
 */
const projectUsers = [{ id: 90, company_user_id: 5 }, null, { id: 3 }, { id: '4' }];
const admin = { role: 'admin', companyUser: { id: 5 } } as const;
const guest = { role: 'guest_user', companyUser: { id: 5 } } as const;

const ids = (users: readonly { readonly id: number }[]) => users.map(({ id }) => id);

/**
 * Guest 5 is missing here because membership of the project counts before the role.
 */
const others = { 'Other Users': [2, 6], 'Guest Users': [1] };

test.each([
  ['an admin', { userData: admin }, { 'Project Users': [4, 5], ...others }, [4, 5, 2, 6, 1]],
  [
    'an admin who comes first',
    { userData: admin, prioritizeCurrentUser: true },
    { 'Project Users': [5, 4], ...others },
    [4, 5, 2, 6, 1],
  ],
  [
    'an admin, when some are assigned,',
    { userData: admin, assigned: ['4', 6] },
    { 'Project Users': [4, 5], ...others },
    [5, 2, 1],
  ],
  [
    'an admin without a project',
    { companyUsers: [user(2)], projectUsers: [] },
    { 'Project Users': [], 'Other Users': [2] },
    [2],
  ],
  ['a guest', { userData: guest }, [4, 5], [4, 5]],
])('%s is offered the right people', (_, options, assignable, mentioned) => {
  const { result } = renderHook(() => useAssignableUsers({ companyUsers, projectUsers, ...options }));
  const { assignableUsers, mentionUsers, isGrouped } = result.current;
  const shown = isGrouped
    ? Object.fromEntries(Object.entries(assignableUsers).map(([title, users]) => [title, ids(users)]))
    : ids(assignableUsers as typeof companyUsers);
  expect(shown).toEqual(assignable);
  // toEqual doesn't look at the order of keys, and the order of the groups matters too.
  expect(Object.keys(shown)).toEqual(Object.keys(assignable));
  expect(ids(mentionUsers)).toEqual(mentioned);
});

test('who can be assigned stays the same list when somebody has been assigned', () => {
  const { result, rerender } = renderHook(
    (assigned: readonly number[]) =>
      useAssignableUsers({ companyUsers, projectUsers, userData: { ...admin }, assigned }),
    { initialProps: [] as readonly number[] },
  );
  const { assignableUsers } = result.current;
  // The viewer is a new object at each render, so this also fails if the list comes to depend on
  // that object instead of its role and id.
  rerender([4]);
  expect(result.current.assignableUsers).toBe(assignableUsers);
});
