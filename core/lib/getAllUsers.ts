import type { CompanyUser } from '../records/person.ts';

type Person = Pick<CompanyUser, 'id' | 'name' | 'fullname' | 'status'>;

/** The active users of a company, those named in either list apart from the others, each by name. */
export function getAllUsers<User extends Person>(
  users: readonly User[],
  people: readonly { readonly id: number }[],
  members: readonly { readonly company_user_id: number }[],
): { readonly mainUsers: User[]; readonly otherUsers: User[] } {
  const main = new Set([...people.map((person) => person.id), ...members.map((member) => member.company_user_id)]);
  const nameOf = (user: User) => user.fullname || user.name;
  const active = users
    .filter((user) => user.status === 'active')
    .toSorted((a, b) => nameOf(a).localeCompare(nameOf(b)));
  return {
    mainUsers: active.filter((user) => main.has(user.id)),
    otherUsers: active.filter((user) => !main.has(user.id)),
  };
}
