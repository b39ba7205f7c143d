import { api } from '../api/ApiClient.ts';
import { jsonBody } from '../api/jsonBody.ts';
import { apiPath } from '../lib/apiPath.ts';
import { type ChatMessage, chatMessage, type RoomId } from '../records/chat.ts';
import type { ChatEntry } from '../records/chatEntry.ts';
import { type CompanyUser, companyUser } from '../records/person.ts';
import {
  type Project,
  type ProjectMember,
  projectMember,
  type ProjectResource,
  projectResource,
} from '../records/project.ts';
import { answer, list, maybe, needed, neededNumber, record, wholeList } from '../records/record.ts';
import type { ServiceResult } from '../records/result.ts';
import { type Tag, tag } from '../records/tag.ts';
import {
  type Task,
  task,
  type TaskFile,
  type TaskMember,
  taskMember,
  type TaskUser,
  taskUser,
} from '../records/task.ts';
import type { ListingBlocker, NewTask, TaskForm, TaskRecurrence } from '../records/taskForm.ts';
import type { StoredEntry } from '../records/vault.ts';

/** The fields to change; a missing id is refused without asking the server. */
export type TaskChanges = { readonly id: Task['id'] | null | undefined } & Partial<
  TaskForm & TaskRecurrence & Pick<Task, 'pr'>
> & {
    /** Offers the task on the job board in spite of what speaks against it. */
    readonly force_available?: true;
    /** With a former status, when that began: it goes on as if the change in between had not been made. */
    readonly changed_status_at?: Task['changed_status_at'];
  };

export interface ChangedTask {
  readonly task: Task;
  readonly task_user?: TaskUser;
  /** The next one of a recurring task that is done now. */
  readonly recurring_next_task?: Task;
  readonly recurring_next_task_users?: readonly TaskUser[];
  /** The one that a reopened task had brought: it was deleted again, since nobody had begun with it. */
  readonly recurring_task_taken_back?: Task;
}

const changedTask = answer<ChangedTask>({
  task,
  task_user: maybe(taskUser),
  recurring_next_task: maybe(task),
  recurring_next_task_users: maybe(list(taskUser)),
  recurring_task_taken_back: maybe(task),
});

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
  /** None when the answer lacks one of them: who works on a task is saved as one list. */
  readonly task_users?: readonly TaskMember[];
}

/** Of a task without a project. */
const noProject: TaskProject = {
  owner_company_id: 0,
  client_company_id: null,
  owner_company_name: '',
  client_name: null,
};

const taskOverview = {
  task,
  project: noProject,
  project_users: maybe(list(projectMember)),
  task_users: maybe(
    wholeList(record<TaskMember>({ ...taskMember.fields, company_user_id: neededNumber, role: needed })),
  ),
};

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

/** Without what only adds to it, a task can still be opened. */
const taskDetails = {
  ...taskOverview,
  task: record<TaskDetails['task']>({ ...task.fields, unread_by_room: {}, quiet_by_room: {}, accessible_rooms: [] }),
  project_members: maybe(list(companyUser)),
  linked_company_users: maybe(list(companyUser)),
  ticket_creator: maybe(companyUser),
  status_history: maybe(list(record<TaskDetails['status_history'][number]>({ to_status: '', changed_at: '' }))),
  logs: maybe(list(record<TaskDetails['logs'][number]>({ report_day: needed, duration: 0 }))),
  resources: maybe(list(projectResource)),
  tags: maybe(list(tag)),
};

export function createTask(data: { readonly task: NewTask }) {
  return api.expecting({ task, task_users: list(taskUser) }).post('tasks', data, jsonBody);
}

export async function updateTask(
  changes: TaskChanges,
): Promise<ServiceResult<ChangedTask, { readonly blockers: readonly ListingBlocker[] }>> {
  if (!changes?.id) {
    console.error('updateTask called without id', changes);
    return { success: false, error: 'Missing task id' };
  }
  return api.expecting(changedTask).put(apiPath`tasks/${changes.id}`, changes, jsonBody);
}

/** The logins that are kept with a file of a task: all of them, sealed for the people of another project. */
export interface SealedFile {
  readonly file_id: TaskFile['id'];
  readonly vault_logins: readonly StoredEntry[];
}

/** Moves a task to a project whose people get its logins with it. */
export function moveTaskWithVault(id: Task['id'], new_project_id: Project['id'], vault_updates: readonly SealedFile[]) {
  return api.post(apiPath`tasks/${id}/move-with-vault`, { new_project_id, vault_updates }, jsonBody);
}

export function deleteTask(id: Task['id']) {
  return api.delete(apiPath`tasks/${id}`);
}

/** Brings a deleted task back. */
export function restoreTask({ id }: Pick<Task, 'id'>) {
  return api.get(apiPath`restore-task/${id}`);
}

export function getSubtasks(taskId: Task['id']) {
  return api
    .expecting({ subtasks: list(task), task_users: maybe(list(taskUser)) })
    .get(apiPath`tasks/${taskId}/subtasks`);
}

/** The titles of tasks that a text refers to. */
export async function getTasksSummary(
  ids: readonly Task['id'][] | null | undefined,
): Promise<ServiceResult<{ tasks: readonly Pick<Task, 'id' | 'title'>[] }>> {
  if (!ids?.length) return { success: true, tasks: [] };
  return api
    .expecting({ tasks: list(record<Pick<Task, 'id' | 'title'>>({ id: needed, title: '' })) })
    .post('tasks-summary', { ids });
}

/** Changes the due date from the task's chat; the answer's `message` is the line that tells of it there. */
export function setTaskSystemStatus(data: {
  readonly id: Task['id'];
  readonly due_date: string | null;
  readonly systemStatus: 'due-date-picker' | 'due-date-remove' | 'due-date-later';
}) {
  return api
    .expecting<{ due_date?: string; total_unread_messages?: number }>({})
    .put(apiPath`task-system-status/${data.id}`, data, jsonBody);
}

/** Changes several tasks at once. */
export function updateMultipleTasks(changes: readonly (TaskChanges & Pick<Task, 'id'>)[]) {
  return api.expecting({ tasks: list(task) }).put('tasks/update/multiple', changes, jsonBody);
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
    .expecting<TaskDetails & { readonly messages: readonly ChatMessage[] }>({
      ...taskDetails,
      messages: list(chatMessage),
    })
    .get(apiPath`tasks/${taskId}/${roomNumber(room)}`);
}

export function getTaskDetailsWithoutMessages(taskId: Task['id'], room: RoomId | null, signal?: AbortSignal) {
  return api
    .expecting<TaskDetails>(taskDetails)
    .get(apiPath`tasks/${taskId}/${roomNumber(room)}`, { skip_messages: 1 }, signal);
}

export function getTaskQuick(taskId: Task['id'], signal?: AbortSignal) {
  return api.expecting<TaskOverview>(taskOverview).get(apiPath`tasks/${taskId}/quick`, {}, signal);
}

/** 0, the internal room, for a room that has a name in place of a number. */
function roomNumber(room: RoomId | null): number {
  const number = Number(room);
  return Number.isFinite(number) ? number : 0;
}
