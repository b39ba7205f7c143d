import { useMemo } from 'react';
import { sameId } from '#core/lib/sameId.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import type { ProjectPerson } from '../../people/splitByProject.ts';
import { useAssignableUsers } from '../../people/useAssignableUsers.ts';
import type { TaskData } from '../open/taskData.ts';

export type TaskPeople = ReturnType<typeof useTaskPeople>;

const NOBODY: readonly ProjectPerson[] = [];

/**
 * Whom a task can have for an owner, and who can be mentioned on it. `loaded`: the members that its project was loaded
 * with, for one that the list of projects lacks.
 */
export function useTaskPeople({ project_id }: Pick<TaskData, 'project_id'>, loaded = NOBODY) {
  const userData = useSelect('userData', (user) => user);
  const companyUsers = useSelect('company_users', (users) => users);
  const listed = useSelect('projects', (projects) => projects.find(({ id }) => sameId(id, project_id))?.users);
  const { assignableUsers, isGrouped, projectUsersList, mentionUsers } = useAssignableUsers({
    companyUsers,
    projectUsers: loaded.length > 0 ? loaded : listed,
    userData,
  });
  const mentionList = useMemo(() => {
    const members = new Set(projectUsersList.map(({ id }) => id));
    return mentionUsers.map((person) => ({ ...person, isProjectUser: members.has(person.id) }));
  }, [projectUsersList, mentionUsers]);
  return { assignableUsers, isGrouped, mentionList };
}
