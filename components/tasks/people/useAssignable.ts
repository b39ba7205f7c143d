import { useSelect } from '#core/store/useAppContext.ts';
import type { ProjectPerson } from '../../people/splitByProject.ts';
import { useAssignableUsers } from '../../people/useAssignableUsers.ts';

/** Whom a task can be given to, the members of its project first, and who of them can still be mentioned on it. */
export function useAssignable(members: readonly ProjectPerson[] | undefined, assigned?: readonly number[]) {
  const companyUsers = useSelect('company_users', (users) => users);
  const userData = useSelect('userData', (me) => me);
  return useAssignableUsers({ companyUsers, projectUsers: members, userData, assigned });
}

/** As the pickers of people take them. */
export type Assignable = Pick<ReturnType<typeof useAssignable>, 'assignableUsers' | 'isGrouped'>;
