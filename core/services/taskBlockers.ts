import { api } from '../api/ApiClient.ts';
import { jsonBody } from '../api/jsonBody.ts';
import { apiPath } from '../lib/apiPath.ts';
import type { CompanyUser } from '../records/person.ts';
import type { ServiceResult } from '../records/result.ts';
import type { Task, TaskBlocker } from '../records/task.ts';

/** Whom the task waits for, and for what. */
export type NewTaskBlocker = { readonly note: string | null } & (
  | { readonly blocker_user_id: CompanyUser['id'] }
  | { readonly blocker_label: 'Client' }
);

export function getTaskBlockers(taskId: Task['id']) {
  return api.get<{ blockers: TaskBlocker[] }>(apiPath`tasks/${taskId}/blockers`);
}

export function addTaskBlocker(taskId: Task['id'], blocker: NewTaskBlocker) {
  return api.post<{ blocker: TaskBlocker }>(apiPath`tasks/${taskId}/blockers`, blocker, jsonBody);
}

export function deleteTaskBlocker(blockerId: TaskBlocker['id']) {
  return api.delete(apiPath`task-blockers/${blockerId}`);
}

/** What these tasks wait for now, one for each that does. */
export async function getActiveBlockers(
  taskIds: readonly Task['id'][] | null | undefined,
): Promise<ServiceResult<{ blockers: TaskBlocker[] }>> {
  return taskIds?.length
    ? api.post('task-blockers/active', { task_ids: taskIds }, jsonBody)
    : { success: true, blockers: [] };
}
