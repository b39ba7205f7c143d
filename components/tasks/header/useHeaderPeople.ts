import type { CompanyUser } from '#core/records/person.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { useProject } from '../../projects/useProject.ts';
import { useOpenTask } from '../open/openTask.ts';
import { useAssignable } from '../people/useAssignable.ts';
import { isOutside, useMayAssign } from '../people/useMayAssign.ts';

/** Whom the open task can be given to, and who can be mentioned in its title. */
export function useHeaderPeople() {
  const { taskData, assigned, onAddNewUser, projectUsersForTask } = useOpenTask();
  const mayAssign = useMayAssign();
  const ofPage = useSelect('projectUsers', (users) => users);
  const listed = useProject(taskData.project_id);
  const isLoaded = projectUsersForTask.length > 0;
  const project = isLoaded
    ? {
        id: taskData.project_id,
        name: listed?.name ?? "the task's project",
        users: projectUsersForTask.map(({ id }) => ({ company_user_id: id })),
      }
    : listed;

  return {
    ...useAssignable(isLoaded ? projectUsersForTask : ofPage, assigned),
    /** The person would join a project that they cannot see. */
    isOutsider: (id: CompanyUser['id']) => isOutside(project, id),
    /** Asks first about somebody from outside the project. */
    assign: async (person: Pick<CompanyUser, 'id' | 'name'>) => {
      if (!assigned.includes(person.id) && (await mayAssign(person, project))) onAddNewUser(person.id);
    },
  };
}
