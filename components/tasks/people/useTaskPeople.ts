import { useMemo } from 'react';
import type { ProjectPerson } from '../../people/splitByProject.ts';
import { useProject } from '../../projects/useProject.ts';
import type { TaskData } from '../open/taskData.ts';
import { useAssignable } from './useAssignable.ts';

const NOBODY: readonly ProjectPerson[] = [];

/**
 * Whom a task can have for an owner, and who can be mentioned on it. `loaded`: the members that its project was loaded
 * with, for one that the list of projects lacks.
 */
export function useTaskPeople({ project_id }: Pick<TaskData, 'project_id'>, loaded = NOBODY) {
  const listed = useProject(project_id)?.users;
  const people = useAssignable(loaded.length > 0 ? loaded : listed);
  const { assignableUsers, isGrouped, projectUsersList, mentionUsers } = people;
  const mentionList = useMemo(() => {
    const members = new Set(projectUsersList.map(({ id }) => id));
    return mentionUsers.map((person) => ({ ...person, isProjectUser: members.has(person.id) }));
  }, [projectUsersList, mentionUsers]);
  return { assignableUsers, isGrouped, mentionList };
}
