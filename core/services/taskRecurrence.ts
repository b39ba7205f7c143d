import { api } from '../api/ApiClient.ts';
import { jsonBody } from '../api/jsonBody.ts';
import { apiPath } from '../lib/apiPath.ts';
import type { Task } from '../records/task.ts';
import type { TaskRecurrence } from '../records/taskForm.ts';

/** One task of a recurring task's series. */
export type TaskOccurrence = Pick<
  Task,
  'id' | 'status' | 'recurrence_active' | 'changed_status_at' | 'due_date' | 'created_at'
>;

export function setTaskRecurrence(taskId: Task['id'], settings: TaskRecurrence) {
  return api.put<{ task: Pick<Task, 'recurrence_group_id'> }>(apiPath`tasks/${taskId}/recurrence`, settings, jsonBody);
}

export function deleteTaskRecurrence(taskId: Task['id']) {
  return api.delete(apiPath`tasks/${taskId}/recurrence`);
}

export function getTaskRecurrenceHistory(taskId: Task['id']) {
  return api.get<{ history: TaskOccurrence[] }>(apiPath`tasks/${taskId}/recurrence-history`);
}
