/*
 * Works out the chat rooms for a task that is still being written, from the signed-in person, the
 * people in the store, the chosen project and those assigned.
 */
import { useMemo } from 'react';
import { useSelect } from '#core/store/useAppContext.ts';
import { viewerOf } from '../../chat/rooms/viewer.ts';
import { useProject } from '../../projects/useProject.ts';
import type { NewTaskForm } from './newTaskForm.ts';
import { newTaskRooms } from './newTaskRooms.ts';

export function useNewTaskRooms({ project_id, assigned }: Pick<NewTaskForm, 'project_id' | 'assigned'>) {
  const userData = useSelect('userData', (me) => me);
  const companies = useSelect('my_companies', (all) => all);
  const people = useSelect('company_users', (users) => users);
  const project = useProject(project_id);
  return useMemo(() => {
    // The person counts as taking part even if nobody is assigned; 0 stands in until the user is
    // there.
    const me = userData?.companyUser.id ?? 0;
    return newTaskRooms({ viewer: viewerOf(userData, companies), people, project, taking: [me, ...assigned] });
  }, [userData, companies, people, project, assigned]);
}
