import { api } from '../api/ApiClient.ts';
import { jsonBody } from '../api/jsonBody.ts';
import { apiPath } from '../lib/apiPath.ts';
import type { CompanyUser } from '../records/person.ts';
import { list, maybe } from '../records/record.ts';
import { type Task, taskUser } from '../records/task.ts';

/** Sets who is on a task: the whole list of company users. Empty entries do not count. */
export function saveTaskProgress(progress: {
  readonly task_id: Task['id'];
  readonly assigned_users: readonly (CompanyUser['id'] | null | undefined | false | '')[];
}) {
  return api.expecting({ users: list(taskUser) }).post('tasks-progress', {
    step: '',
    ...progress,
    assigned_users: progress.assigned_users.filter(Boolean),
  });
}

/** Takes somebody off a task; answers who is left. */
export function deleteTaskProgress(taskId: Task['id'], companyUserId: CompanyUser['id']) {
  return api
    .expecting({ users: list(taskUser) })
    .post(apiPath`tasks-progress/del/${taskId}`, { company_user_id: companyUserId }, jsonBody);
}

/** Lets the person who asks hear of a task. */
export function followTask(taskId: Task['id']) {
  return api.expecting({ task_users: list(taskUser) }).post(apiPath`tasks/${taskId}/follow`, {}, jsonBody);
}

export function assignUsersToTasks(data: {
  readonly task_ids: readonly Task['id'][];
  readonly assigned_users: readonly CompanyUser['id'][];
}) {
  return api.expecting({ taskUsers: maybe(list(taskUser)) }).post('tasks/assign-users/multiple', data, jsonBody);
}

export function unassignUsersFromTasks(data: {
  readonly task_ids: readonly Task['id'][];
  readonly unassigned_users: readonly CompanyUser['id'][];
}) {
  return api.post('tasks/unassign-users/multiple', data, jsonBody);
}
