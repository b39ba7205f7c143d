/*
 * Sets, removes and lists the recurrence of a task through the API client. Setting and deleting
 * share one path and differ only in the HTTP method, while the history has a path of its own.
 */
import { api } from '../api/ApiClient.ts';
import { jsonBody } from '../api/jsonBody.ts';
import { apiPath } from '../lib/apiPath.ts';
import { list, maybe, needed, record } from '../records/record.ts';
import type { Task } from '../records/task.ts';
import type { TaskRecurrence } from '../records/taskForm.ts';

/** One task of a recurring task's series. */
export type TaskOccurrence = Pick<
  Task,
  'id' | 'status' | 'recurrence_active' | 'changed_status_at' | 'due_date' | 'created_at'
>;

/**
 * Only the id has no fallback here; the other three fields name the value that stands in for them.
 */
const taskOccurrence = record<TaskOccurrence>({ id: needed, status: '', recurrence_active: false, created_at: '' });

export function setTaskRecurrence(taskId: Task['id'], settings: TaskRecurrence) {
  // The task is optional in the answer, so a success may come without a recurrence_group_id.
  return api
    .expecting({ task: maybe(record<Pick<Task, 'recurrence_group_id'>>({})) })
    .put(apiPath`tasks/${taskId}/recurrence`, settings, jsonBody);
}

export function deleteTaskRecurrence(taskId: Task['id']) {
  return api.delete(apiPath`tasks/${taskId}/recurrence`);
}

export function getTaskRecurrenceHistory(taskId: Task['id']) {
  return api.expecting({ history: list(taskOccurrence) }).get(apiPath`tasks/${taskId}/recurrence-history`);
}
