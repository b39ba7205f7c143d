import { useContext, useState } from 'react';
import { sameId } from '#core/lib/sameId.ts';
import type { CompanyUser } from '#core/records/person.ts';
import type { Task } from '#core/records/task.ts';
import { assignUsersToTasks, unassignUsersFromTasks } from '#core/services/taskPeople.ts';
import { addMissing } from '#core/store/lists.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { changeMany } from '#core/tasks/changeMany.ts';
import { peopleOn } from '../people/taskPeople.ts';
import type { BulkStep } from './useBulkRun.ts';

type PersonId = CompanyUser['id'];
type TaskIds = readonly Task['id'][];

/** Puts people on many tasks, or takes one off them. */
export function useAssignMany() {
  const store = useContext(StoreContext)!;
  /** Those who were chosen so far: they are put on the tasks together. */
  const [assigned, setAssigned] = useState<readonly PersonId[]>([]);

  const assign = (personId: PersonId): BulkStep => {
    const others = assigned.filter((id) => id !== personId);
    const people = others.length < assigned.length ? others : [...others, personId];
    setAssigned(people);
    const send = async (task_ids: TaskIds) => {
      const answer = await assignUsersToTasks({ task_ids, assigned_users: people });
      if (!answer.success) return answer;
      store.setItemFn('taskUsers', (rows) => addMissing(rows, answer.taskUsers ?? []));
      const isOn = (taskId: Task['id']) => {
        const there = peopleOn(taskId, store.now().taskUsers);
        return !answer.taskUsers || people.every((id) => there.some((row) => row.company_user_id === id));
      };
      return { success: true, changed: { has: isOn } } as const;
    };
    return async (ids) => {
      if (people.length === 0) return new Map();
      const refusals = await changeMany(ids, { together: send, alone: (id) => send([id]) });
      const isOnNone = refusals.size === ids.length;
      if (isOnNone) setAssigned((now) => now.filter((id) => id !== personId));
      return refusals;
    };
  };

  const unassign = (personId: PersonId): BulkStep => {
    const send = async (task_ids: TaskIds) => {
      const answer = await unassignUsersFromTasks({ task_ids, unassigned_users: [personId] });
      if (!answer.success) return answer;
      const changed = new Set(task_ids);
      const owned = new Set(store.now().tasks.flatMap(({ id, owner }) => (sameId(owner, personId) ? [id] : [])));
      store.setItemFn('taskUsers', (rows) =>
        rows.flatMap((row) => {
          if (row.company_user_id !== personId || row.role === 'owner' || !changed.has(row.task_id)) return row;
          return owned.has(row.task_id) ? { ...row, role: 'owner' as const } : []; // an owner stays, with the own plan
        }),
      );
      return { success: true, changed } as const;
    };
    return (ids) => changeMany(ids, { together: send, alone: (id) => send([id]) });
  };

  return { assigned, assign, unassign };
}
