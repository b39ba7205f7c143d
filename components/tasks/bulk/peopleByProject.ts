import type { CompanyUser, UserData } from '#core/records/person.ts';
import type { MemberGroups } from '../../people/MemberMenu.tsx';

/** Whom tasks can be given to, those of the project in view first. A guest sees nobody else. */
export function peopleByProject(
  role: UserData['role'] | undefined,
  companyUsers: readonly CompanyUser[],
  projectUsers: readonly CompanyUser[],
): MemberGroups<CompanyUser> {
  const isActive = ({ status }: CompanyUser) => status === 'active';
  if (role === 'guest_user') return { 'Project Users': projectUsers.filter(isActive) };
  const ids = new Set(projectUsers.map(({ id }) => id));
  const people = companyUsers.filter(isActive);
  return {
    'Project Users': people.filter(({ id }) => ids.has(id)),
    'Other Users': people.filter(({ id }) => !ids.has(id)),
  };
}
