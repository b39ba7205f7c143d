import { sameId } from '#core/lib/sameId.ts';
import type { Task } from '#core/records/task.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { assignedAmong, peopleOn } from './taskPeople.ts';

/** Who is on a task, its owner first. */
export function useTaskPeople({ id: taskId, owner: ownerId }: Pick<Task, 'id' | 'owner'>) {
  const assigned = useSelect('taskUsers', (rows) => assignedAmong(peopleOn(taskId, rows)));
  const owner = useSelect('company_users', (users) => users.find(({ id }) => sameId(id, ownerId)));
  const others = useSelect('company_users', (users) =>
    users.filter(({ id, status }) => status === 'active' && id !== owner?.id && assigned.includes(id)),
  );
  return [...(owner ? [{ ...owner, isOwner: true }] : []), ...others.map((user) => ({ ...user, isOwner: false }))];
}
