import { changedSince } from '../api/changedSince.ts';
import { createOnce, type Unanswered } from '../api/createOnce.ts';
import type { TaskUser } from '../records/task.ts';
import type { NewTask } from '../records/taskForm.ts';
import { saveTaskProgress } from '../services/taskPeople.ts';
import { createTask, getTaskQuick, updateTask } from '../services/tasks.ts';

/**
 * Gives what creates one task, however often somebody has to try: it keeps its id, by which an unanswered try is found.
 * A task that is there counts as created. What was changed in the form since that try follows.
 */
export const createTaskOnce = (unanswered?: Unanswered<NewTask>) =>
  createOnce((task: NewTask) => createTask({ task }), findCreated, unanswered);

async function findCreated(sent: NewTask, wanted: NewTask) {
  const { id } = sent;
  const found = await getTaskQuick(id);
  if (!found.success) return found.status === 404 ? undefined : found;

  let { task } = found;
  let task_users: readonly TaskUser[] = found.task_users ?? [];
  const { id: _, users, ...changes } = changedSince(sent, wanted);
  if (Object.keys(changes).length > 0) {
    const changed = await updateTask({ ...changes, id });
    if (!changed.success) return changed;
    task = changed.task;
  }
  if (users) {
    const assigned = await saveTaskProgress({ task_id: id, assigned_users: users });
    if (!assigned.success) return assigned;
    task_users = assigned.users;
  }
  return { ...found, task, task_users };
}
