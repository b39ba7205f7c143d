import { useMemo } from 'react';
import { sameId } from '#core/lib/sameId.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { viewerOf } from '../../chat/rooms/viewer.ts';
import type { NewTaskForm } from './newTaskForm.ts';
import { newTaskRooms } from './newTaskRooms.ts';

export function useNewTaskRooms({ project_id, assigned }: Pick<NewTaskForm, 'project_id' | 'assigned'>) {
  const userData = useSelect('userData', (me) => me);
  const companies = useSelect('my_companies', (all) => all);
  const people = useSelect('company_users', (users) => users);
  const project = useSelect('projects', (projects) => projects.find(({ id }) => sameId(id, project_id)));
  return useMemo(() => {
    const me = userData?.companyUser.id ?? 0;
    return newTaskRooms({ viewer: viewerOf(userData, companies), people, project, taking: [me, ...assigned] });
  }, [userData, companies, people, project, assigned]);
}
