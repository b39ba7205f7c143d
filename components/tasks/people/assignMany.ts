/*
 * Adds people to many tasks, or takes one person off them, and brings the people rows in the store
 * in line once the server agrees. changeMany gets one sender for both of its ways: all tasks
 * together, or a single task as a list of one. A failed answer is returned before the store is
 * touched.
 */
import { changeMany, type Refusals } from '#core/api/changeMany.ts';
import { sameId } from '#core/lib/sameId.ts';
import type { CompanyUser } from '#core/records/person.ts';
import type { Task, TaskUser } from '#core/records/task.ts';
import { assignUsersToTasks, unassignUsersFromTasks } from '#core/services/taskPeople.ts';
import type { AppStore } from '#core/store/createAppStore.ts';
import { addMissing } from '#core/store/lists.ts';
import { peopleOn } from './taskPeople.ts';

type PersonId = CompanyUser['id'];
type TaskIds = readonly Task['id'][];

/** Puts people on many tasks. */
export function putOnTasks(store: AppStore, ids: TaskIds, people: readonly PersonId[]): Promise<Refusals> {
  const send = async (task_ids: TaskIds) => {
    const answer = await assignUsersToTasks({ task_ids, assigned_users: people });
    if (!answer.success) return answer;
    const { taskUsers: found = [] } = answer;
    const assigned = new Set(found.flatMap(({ id, role }) => (role === 'assigned' ? [id] : [])));
    // An owner who works on the task from now on has a row already.
    const withRole = (row: TaskUser) =>
      row.role === 'owner' && assigned.has(row.id) ? { ...row, role: 'assigned' as const } : row;
    store.setItemFn('taskUsers', (rows) => addMissing(rows.map(withRole), found));
    // Tells which tasks count as changed. With people 7 and 8, a task on which only 7 has a row
    // does not; when the answer brought no rows at all, there is nothing to compare and the task
    // counts.
    const isOn = (taskId: Task['id']) => {
      const there = peopleOn(taskId, store.now().taskUsers);
      return !answer.taskUsers || people.every((id) => there.some((row) => row.company_user_id === id));
    };
    return { success: true, changed: { has: isOn } } as const;
  };
  return changeMany(ids, { together: send, alone: (id) => send([id]) });
}

/** Takes somebody off many tasks. Who owns one stays there, with their own plan. */
export function takeOffTasks(store: AppStore, ids: TaskIds, personId: PersonId): Promise<Refusals> {
  const send = async (task_ids: TaskIds) => {
    const answer = await unassignUsersFromTasks({ task_ids, unassigned_users: [personId] });
    if (!answer.success) return answer;
    const changed = new Set(task_ids);
    const owned = new Set(store.now().tasks.flatMap(({ id, owner }) => (sameId(owner, personId) ? [id] : [])));
    store.setItemFn('taskUsers', (rows) =>
      rows.flatMap((row) => {
        // Rows of other people, rows with the owner role and rows of other tasks pass unchanged.
        if (row.company_user_id !== personId || row.role === 'owner' || !changed.has(row.task_id)) return row;
        // An owner who also works on the task has one row for both, so it goes back to the owner
        // role instead of being dropped.
        return owned.has(row.task_id) ? { ...row, role: 'owner' as const } : [];
      }),
    );
    return { success: true, changed } as const;
  };
  return changeMany(ids, { together: send, alone: (id) => send([id]) });
}
