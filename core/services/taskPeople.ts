import { api } from '../api/ApiClient.ts';
import { jsonBody } from '../api/jsonBody.ts';
import { apiPath } from '../lib/apiPath.ts';
import type { CompanyUser } from '../records/person.ts';
import type { Task, TaskUser } from '../records/task.ts';

/** Sets who is on a task: the whole list of company users. Empty entries do not count. */
export function saveTaskProgress(progress: {
  readonly task_id: Task['id'];
  readonly assigned_users: readonly (CompanyUser['id'] | null | undefined | false | '')[];
}) {
  return api.post<{ status: 'success'; users: TaskUser[]; task_users: TaskUser[] }>('tasks-progress', {
    step: '',
    ...progress,
    assigned_users: progress.assigned_users.filter(Boolean),
  });
}

/** Takes somebody off a task; answers who is left. */
export function deleteTaskProgress(taskId: Task['id'], companyUserId: CompanyUser['id']) {
  return api.post<{ users: TaskUser[] }>(
    apiPath`tasks-progress/del/${taskId}`,
    { company_user_id: companyUserId },
    jsonBody,
  );
}

/** Lets the person who asks hear of a task. */
export function followTask(taskId: Task['id']) {
  return api.post<{ task_users: TaskUser[] }>(apiPath`tasks/${taskId}/follow`, {}, jsonBody);
}

export function assignUsersToTasks(data: {
  readonly task_ids: readonly Task['id'][];
  readonly assigned_users: readonly CompanyUser['id'][];
}) {
  return api.post<{ taskUsers: TaskUser[] }>('tasks/assign-users/multiple', data, jsonBody);
}

export function unassignUsersFromTasks(data: {
  readonly task_ids: readonly Task['id'][];
  readonly unassigned_users: readonly CompanyUser['id'][];
}) {
  return api.post('tasks/unassign-users/multiple', data, jsonBody);
}
