import { expect, test } from 'vitest';
import { parseNestedQuery, sessionOf } from './sessionInQuery.ts';

const parse = (query: string) => parseNestedQuery(new URLSearchParams(query));

test('names in brackets are fields of records, and of several values the last counts', () => {
  const query =
    'name=Ann&companyUser[id]=7&companyUser[user_role]=user&companyUser[user_role]=admin&a[b][c]=d&a[]=e&[]=f';
  expect(JSON.parse(JSON.stringify(parse(query)))).toEqual({
    name: 'Ann',
    companyUser: { id: 7, user_role: 'admin' },
    a: 'e',
  });
});

test.each(['is_superadmin=false', 'is_superadmin=0', 'is_superadmin=', 'is_superadmin=1&is_superadmin=0'])(
  '%s means no',
  (query) => expect(parse(query).is_superadmin).toBeUndefined(),
);

test('no name reaches what all records share', () => {
  parse('__proto__[is_superadmin]=1&constructor[prototype][is_superadmin]=1&a[__proto__][is_superadmin]=1');
  expect('is_superadmin' in {}).toBe(false);
});

test.each([
  ['status=active&companyUser[id]=7&access_token=t', true],
  ['status=active&companyUser[id]=7&auth_token=t', true],
  ['status=blocked&companyUser[id]=7&access_token=t', false],
  ['status=active&companyUser[id]=7', false],
  ['status=active&companyUser=7&access_token=t', false],
  ['', false],
])('"%s" is a session: %s', (query, isSession) => {
  expect(sessionOf(parse(query)) !== undefined).toBe(isSession);
});
