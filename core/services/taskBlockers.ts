import { api } from '../api/ApiClient.ts';
import { jsonBody } from '../api/jsonBody.ts';
import { apiPath } from '../lib/apiPath.ts';
import type { CompanyUser } from '../records/person.ts';
import { list } from '../records/record.ts';
import type { ServiceResult } from '../records/result.ts';
import { type Task, type TaskBlocker, taskBlocker } from '../records/task.ts';

/** Whom the task waits for, and for what. */
export type NewTaskBlocker = { readonly note: string | null } & (
  | { readonly blocker_user_id: CompanyUser['id'] }
  | { readonly blocker_label: 'Client' }
);

export function getTaskBlockers(taskId: Task['id']) {
  return api.expecting({ blockers: list(taskBlocker) }).get(apiPath`tasks/${taskId}/blockers`);
}

export function addTaskBlocker(taskId: Task['id'], blocker: NewTaskBlocker) {
  return api.expecting({ blocker: taskBlocker }).post(apiPath`tasks/${taskId}/blockers`, blocker, jsonBody);
}

export function deleteTaskBlocker(blockerId: TaskBlocker['id']) {
  return api.delete(apiPath`task-blockers/${blockerId}`);
}

/** What these tasks wait for now, one for each that does. */
export async function getActiveBlockers(
  taskIds: readonly Task['id'][] | null | undefined,
): Promise<ServiceResult<{ blockers: readonly TaskBlocker[] }>> {
  return taskIds?.length
    ? api.expecting({ blockers: list(taskBlocker) }).post('task-blockers/active', { task_ids: taskIds }, jsonBody)
    : { success: true, blockers: [] };
}
