import type { Id } from '#core/lib/sameId.ts';
import type { CompanyUser } from '#core/records/person.ts';

/** What the choice of people to assign depends on. */
export interface AssignableUser extends Pick<CompanyUser, 'status' | 'user_role'> {
  readonly id: Id;
}

/** A membership, or the member. */
export interface ProjectPerson {
  readonly id?: Id;
  readonly company_user_id?: Id | null;
}

/** The active ones of a company's members by how close they are to a project, each list in the given order. */
export function splitByProject<User extends AssignableUser>(
  users: readonly User[],
  projectUsers: readonly (ProjectPerson | null | undefined)[],
): { readonly inProject: readonly User[]; readonly others: readonly User[]; readonly guests: readonly User[] } {
  const projectIds = new Set(projectUsers.map((person) => String(person?.company_user_id ?? person?.id)));
  const active = users.filter(({ status }) => status === 'active');
  const outside = active.filter(({ id }) => !projectIds.has(String(id)));
  return {
    inProject: active.filter(({ id }) => projectIds.has(String(id))),
    others: outside.filter(({ user_role }) => user_role !== 'guest_user'),
    guests: outside.filter(({ user_role }) => user_role === 'guest_user'),
  };
}
