import { useSelect } from '#core/store/useAppContext.ts';
import { useAssignableUsers } from '../../people/useAssignableUsers.ts';
import { useOpenTask } from '../open/openTask.ts';

/** Whom the open task can be given to, and who can be mentioned in its title. */
export function useHeaderPeople() {
  const { assigned, projectUsersForTask } = useOpenTask();
  const userData = useSelect('userData', (user) => user);
  const companyUsers = useSelect('company_users', (users) => users);
  const ofPage = useSelect('projectUsers', (users) => users);
  const projectUsers = projectUsersForTask.length > 0 ? projectUsersForTask : ofPage;
  return useAssignableUsers({ companyUsers, projectUsers, userData, assigned });
}
