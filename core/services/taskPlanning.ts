import { api } from '../api/ApiClient.ts';
import { jsonBody } from '../api/jsonBody.ts';
import { apiPath } from '../lib/apiPath.ts';
import { type Task, type TaskUser, taskUser } from '../records/task.ts';

type Mark = 'next_work_day' | 'parked_at' | 'later_at' | 'today_dismissed_on';

/** Each of these changes a person's own row of a task, named by the row's id; null clears the mark. */
export const setTaskNextWorkDay = setMark('next_work_day');
export const setTaskParkedAt = setMark('parked_at');
export const setTaskLaterAt = setMark('later_at');
export const setTaskTodayDismissedOn = setMark('today_dismissed_on');

/** Plans the task for a day of the person who asks, assigned or not; null takes it off the plan. */
export function scheduleTask(taskId: Task['id'], date: string | null) {
  return api
    .expecting({ task_user: taskUser })
    .post(apiPath`task-schedule/${taskId}`, { next_work_day: date }, jsonBody);
}

/** Hides the task from the person who asks until a day. */
export function snoozeTask(taskId: Task['id'], until: string | null) {
  return api.expecting({ task_user: taskUser }).post(apiPath`task-snooze/${taskId}`, { snooze_until: until }, jsonBody);
}

function setMark<Attribute extends Mark>(attribute: Attribute) {
  return (taskUserId: TaskUser['id'], value: TaskUser[Attribute]) =>
    api.expecting({ task_users: taskUser }).patch(apiPath`task_users/${taskUserId}`, { attribute, value }, jsonBody);
}
