import { api } from '../api/ApiClient.ts';
import { jsonBody } from '../api/jsonBody.ts';
import { apiPath } from '../lib/apiPath.ts';
import { exactAmounts } from '../lib/exactAmounts.ts';
import type { ChatMessage, RoomId } from '../records/chat.ts';
import type { ChatEntry } from '../records/chatEntry.ts';
import type { CompanyUser } from '../records/person.ts';
import type { Project, ProjectMember, ProjectResource } from '../records/project.ts';
import type { ServiceResult } from '../records/result.ts';
import type { Tag } from '../records/tag.ts';
import type { Task, TaskMember, TaskUser } from '../records/task.ts';
import type { ListingBlocker, NewTask, TaskForm, TaskRecurrence } from '../records/taskForm.ts';

/** The fields to change; a missing id is refused without asking the server. */
export type TaskChanges = { readonly id: Task['id'] | null | undefined } & Partial<TaskForm & TaskRecurrence> & {
    /** Offers the task on the job board in spite of what speaks against it. */
    readonly force_available?: true;
  };

export interface ChangedTask {
  readonly task: Task;
  readonly task_user?: TaskUser;
  /** The next one of a recurring task that is done now. */
  readonly recurring_next_task?: Task;
  readonly recurring_next_task_users?: readonly TaskUser[];
}

/** Whose task it is: names and companies of the project. */
export type TaskProject = Pick<
  Project,
  'owner_company_id' | 'client_company_id' | 'owner_company_name' | 'client_name'
>;

/** What a task's view shows first. */
export interface TaskOverview {
  readonly task: Task;
  readonly project: TaskProject;
  readonly project_users: readonly ProjectMember[];
  readonly task_users: readonly TaskMember[];
}

export interface TaskDetails extends TaskOverview {
  readonly task: Task &
    Required<Pick<ChatEntry, 'unread_by_room' | 'quiet_by_room'>> & { readonly accessible_rooms: readonly number[] };
  readonly project_members: readonly CompanyUser[];
  /** People of the other companies that take part in the project. */
  readonly linked_company_users: readonly CompanyUser[];
  /** Who wrote a support ticket. */
  readonly ticket_creator: CompanyUser | null;
  readonly status_history: readonly { readonly to_status: string; readonly changed_at: string }[];
  /** Tracked seconds of each day ("YYYY-MM-DD"). */
  readonly logs: readonly { readonly report_day: string; readonly duration: number }[];
  /** What the person typed in the task's chat and did not send, as HTML. */
  readonly draft_message: string | null;
  readonly resources: readonly ProjectResource[];
  /** All of the project's. */
  readonly tags: readonly Tag[];
}

export function createTask(data: { readonly task: NewTask }) {
  return api.post<{ task: Task; task_users: TaskUser[] }>('tasks', data, jsonBody).then(exactAmounts);
}

export async function updateTask(
  task: TaskChanges,
): Promise<ServiceResult<ChangedTask, { readonly blockers: readonly ListingBlocker[] }>> {
  if (!task?.id) {
    console.error('updateTask called without id', task);
    return { success: false, error: 'Missing task id' };
  }
  return api.put<ChangedTask>(apiPath`tasks/${task.id}`, task, jsonBody).then(exactAmounts);
}

export function deleteTask(id: Task['id']) {
  return api.delete(apiPath`tasks/${id}`);
}

/** Brings a deleted task back. */
export function restoreTask(task: Pick<Task, 'id'>) {
  return api.get(apiPath`restore-task/${task.id}`);
}

export function getSubtasks(taskId: Task['id']) {
  return api.get<{ subtasks: Task[]; task_users: TaskUser[] }>(apiPath`tasks/${taskId}/subtasks`).then(exactAmounts);
}

/** The titles of tasks that a text refers to. */
export async function getTasksSummary(
  ids: readonly Task['id'][] | null | undefined,
): Promise<ServiceResult<{ tasks: Pick<Task, 'id' | 'title'>[] }>> {
  return ids?.length ? api.post('tasks-summary', { ids }) : { success: true, tasks: [] };
}

/** Changes the due date from the task's chat; the answer's `message` is the line that tells of it there. */
export function setTaskSystemStatus(data: {
  readonly id: Task['id'];
  readonly due_date: string | null;
  readonly systemStatus: 'due-date-picker' | 'due-date-remove' | 'due-date-later';
}) {
  return api.put<{ due_date?: string; total_unread_messages?: number }>(
    apiPath`task-system-status/${data.id}`,
    data,
    jsonBody,
  );
}

/** Changes several tasks at once. */
export function updateMultipleTasks(
  changes: readonly (Pick<Task, 'id'> &
    Partial<Pick<TaskForm, 'priority' | 'status' | 'project_id' | 'project_contract_id' | 'owner' | 'due_date'>>)[],
) {
  return api.put<{ tasks: Task[] }>('tasks/update/multiple', changes, jsonBody).then(exactAmounts);
}

/** Keeps the order of a project's backlog, with the priorities that changed on the way. */
export function reorderBacklog(
  projectId: Project['id'],
  order: readonly Task['id'][],
  priorityUpdates: readonly Pick<Task, 'id' | 'priority'>[] = [],
) {
  return api.post(
    'tasks/backlog-reorder',
    { project_id: projectId, order, priority_updates: priorityUpdates },
    jsonBody,
  );
}

/** The task with the messages of one room. */
export function getTaskDetails(taskId: Task['id'], room: RoomId | null) {
  return api
    .get<TaskDetails & { messages: ChatMessage[] }>(apiPath`tasks/${taskId}/${roomNumber(room)}`)
    .then(exactAmounts);
}

export function getTaskDetailsWithoutMessages(taskId: Task['id'], room: RoomId | null) {
  return api.get<TaskDetails>(apiPath`tasks/${taskId}/${roomNumber(room)}`, { skip_messages: 1 }).then(exactAmounts);
}

export function getTaskQuick(taskId: Task['id']) {
  return api.get<TaskOverview>(apiPath`tasks/${taskId}/quick`).then(exactAmounts);
}

/** 0, the internal room, for a room that has a name in place of a number. */
function roomNumber(room: RoomId | null): number {
  const number = Number(room);
  return Number.isFinite(number) ? number : 0;
}
