import { api } from '../api/ApiClient.ts';
import { jsonBody } from '../api/jsonBody.ts';
import { longJob } from '../api/longJob.ts';
import { apiPath } from '../lib/apiPath.ts';
import type { ProjectNotificationKey } from '../lib/notifications.ts';
import type { Id } from '../lib/sameId.ts';
import type { Amount } from '../records/amount.ts';
import type { Attachment } from '../records/attachment.ts';
import type { Client } from '../records/client.ts';
import type { ParsedRow } from '../records/import.ts';
import { type CompanyUser, companyUser } from '../records/person.ts';
import { type Project, project, type ProjectMember, projectMember, type ProjectUser } from '../records/project.ts';
import { answer, byKey, list, Maybe, maybe, neededFlag, neededNumber, record, wholeList } from '../records/record.ts';
import type { NotificationChannels, NotificationKey } from '../records/settings.ts';
import type { SortDirection } from '../records/sortDirection.ts';
import { type Tag, tag } from '../records/tag.ts';
import { type Task, task, type TaskUser, taskUser } from '../records/task.ts';
import type { TaskSort } from './taskLists.ts';

export interface ProjectDetails {
  readonly project: Project;
  readonly project_users: readonly ProjectMember[];
  /** People of the other companies that take part in the project. */
  readonly linked_company_users: readonly CompanyUser[];
}

const projectDetails = {
  project,
  project_users: maybe(wholeList(projectMember)),
  linked_company_users: maybe(list(companyUser)),
};

/** A project with one page of its tasks. */
export interface ProjectTasks extends ProjectDetails {
  readonly tasks: readonly Task[];
  readonly task_users: readonly TaskUser[];
  readonly last_page: number;
  /** Over all pages. */
  readonly total_count: number;
  readonly section_counts: Readonly<Record<string, number>>;
  readonly tags: readonly Tag[];
  readonly title: string;
  readonly completed_tasks_last_month: number;
  /** Mails sent there become tasks. */
  readonly inbound_email: string | null;
  readonly notification_settings: Partial<ProjectNotifications>;
  readonly notification_overrides: ProjectOverrides;
  /** The person's own preferences, which hold where there is no override. */
  readonly global_defaults: Readonly<Partial<Record<NotificationKey, NotificationChannels>>>;
}

export type ProjectNotifications = Readonly<Record<ProjectNotificationKey, boolean>>;
/** What the person chose for this project alone. */
export type ProjectOverrides = Readonly<Partial<Record<NotificationKey, Partial<NotificationChannels>>>>;

/** By what they tell of. */
const channels = new Maybe(
  byKey(record<Partial<NotificationChannels>>({ push: maybe(neededFlag), email: maybe(neededFlag) })).read,
  {},
);

/** What people change of a project, as it is sent: an empty text means none. */
export interface ProjectForm extends Pick<
  Project,
  'name' | 'acronym' | 'url' | 'status' | 'description' | 'due_at' | 'estimate' | 'status_list' | 'default_task_owner'
> {
  readonly client_id: Project['client_id'] | '';
  /** The client's, when it has one. */
  readonly client_company_id: Project['client_company_id'] | '';
  /** The members: the whole list of company users. */
  readonly users: readonly CompanyUser['id'][];
  readonly attachments: readonly Attachment[];
}

export type NewProject = Pick<Project, 'id'> &
  Omit<ProjectForm, 'default_task_owner'> & {
    readonly default_client_rate: Project['default_client_rate'] | '';
    readonly notifications: Partial<ProjectNotifications>;
  };

export type ProjectChanges = Pick<Project, 'id'> &
  Partial<ProjectForm> & {
    /** Ids in their order. */
    readonly tags?: readonly Tag['id'][];
    /** The overrides come whole; without them the settings say what differs from the person's general choice. */
    readonly notifications?: Partial<ProjectNotifications> & { readonly overrides?: ProjectOverrides };
  };

type ImportedText =
  | `client_${'color' | 'url' | 'email' | 'phone' | 'representative' | 'tax_id'}`
  | `client_${'address1' | 'address2' | 'city' | 'state' | 'zip'}`
  | `project_${'acronym' | 'url'}`;

/** A project to import, with its client. */
export interface ImportedProject extends Partial<Readonly<Record<ImportedText, string | null>>> {
  /** None for a client that is to be made. */
  readonly client_id?: Client['id'] | null;
  readonly client_name: string;
  readonly project_name: string;
  /** Dollars an hour. */
  readonly client_rate?: Amount | null;
  readonly project_rate?: Amount | null;
}

/** What became of imported projects. */
export interface ImportedProjects {
  readonly totals: Readonly<
    Partial<Record<'projects' | 'clients_created' | 'client_contracts' | 'project_contracts', number>>
  >;
  /** For the import of the tasks that follows. */
  readonly project_id_map: Readonly<Record<string, unknown>>;
}

/** The projects that a list or the start asks for. */
export const projectList = answer<{ readonly projects: readonly Project[] }>({ projects: list(project) });

/** The projects that the person may see. */
export function loadProjects(params: { readonly include_inactive?: 0 | 1 } = {}, signal?: AbortSignal) {
  return api
    .expecting<{
      readonly projects: readonly Project[];
      readonly total_count: number;
      readonly section_counts: Readonly<Record<string, number>>;
      readonly last_page: number;
    }>({ projects: list(project), total_count: 0, section_counts: {}, last_page: 1 })
    .get('load-projects', params, signal);
}

/** The same list with the little that the start needs. */
export function loadOnlyProjects(signal?: AbortSignal) {
  return api.expecting(projectList).get('load-only-projects', {}, signal);
}

export function loadProjectDetails(id: Project['id'], signal?: AbortSignal) {
  return api.expecting<ProjectDetails>(projectDetails).get(apiPath`load-projects/${id}`, {}, signal);
}

/** A missing or empty filter lets all through; only finished tasks come when their status or "all" is asked for. */
export function loadProjectTasks(
  projectId: Project['id'],
  search?: string,
  sort?: TaskSort,
  direction?: SortDirection,
  page = 1,
  tagId?: Id,
  user?: Id,
  status?: string,
  signal?: AbortSignal,
) {
  // The page number is what asks for the tasks beside the project's details.
  const filters = { page_number: page, search, sort, direction, tag: tagId, user, status };
  return api
    .expecting<ProjectTasks>({
      ...projectDetails,
      tasks: list(task),
      task_users: maybe(list(taskUser)),
      last_page: 1,
      total_count: 0,
      section_counts: {},
      tags: maybe(wholeList(tag)),
      title: '',
      completed_tasks_last_month: 0,
      notification_settings: new Maybe(byKey(neededFlag).read, {}),
      notification_overrides: channels,
      global_defaults: channels,
    })
    .get(apiPath`load-projects/${projectId}`, filters, signal);
}

export function loadTasksByStatus(projectId: Project['id'], status: Task['status'], signal?: AbortSignal) {
  return api
    .expecting({ tasks: list(task), task_users: list(taskUser) })
    .get(apiPath`load-tasks-by-status/${status}`, { project_id: projectId }, signal);
}

export function getProjectTrackedTime(projectId: Project['id'], signal?: AbortSignal) {
  return api
    .expecting<{
      total_tracked_time: number;
      total_billable: number;
      this_month_billable_time: number;
      last_month_tracked_time: number;
      last_month_billable_time: number;
    }>({
      total_tracked_time: neededNumber,
      total_billable: neededNumber,
      this_month_billable_time: neededNumber,
      last_month_tracked_time: neededNumber,
      last_month_billable_time: neededNumber,
    })
    .get(apiPath`projects/${projectId}/tracked_time`, {}, signal);
}

export function createProject(created: NewProject) {
  return api
    .expecting<{ readonly projects: Project; readonly project_users: readonly ProjectMember[] }>({
      projects: project,
      project_users: maybe(list(projectMember)),
    })
    .post('projects', { projects: created }, jsonBody);
}

export function updateProject(changes: ProjectChanges) {
  return api
    .expecting<Pick<ProjectTasks, 'project' | 'project_users' | 'tags'>>({
      project,
      project_users: maybe(wholeList(projectMember)),
      tags: maybe(wholeList(tag)),
    })
    .put(apiPath`projects/${changes.id}`, changes, jsonBody);
}

/** Makes projects together with the clients and contracts that they need. Those of another tool's file bring more fields. */
export function importProjects(rows: readonly (ImportedProject | ParsedRow)[]) {
  return api
    .expecting<ImportedProjects>({ totals: {}, project_id_map: {} })
    .post('projects/import', { rows }, jsonBody, longJob());
}

/** Sets who is in a project: the whole list of company users. */
export function assignProjectUsers(projectId: Project['id'], users: readonly CompanyUser['id'][]) {
  return api
    .expecting({ project_users: list(projectMember) })
    .put(apiPath`projects/${projectId}/assign-users`, { users }, jsonBody);
}

export function deleteProject(id: Project['id']) {
  return api.delete(apiPath`projects/${id}`);
}

export function leaveProject(id: Project['id']) {
  return api.post(apiPath`projects/leave-project/${id}`);
}

/** Sets what a member costs in this project; null for the person's own rate. */
export function updateProjectUser(projectUser: Pick<ProjectUser, 'id' | 'default_user_rate'>) {
  return api.put(apiPath`project_users/${projectUser.id}`, projectUser, jsonBody);
}

/** Imports an Asana export into a project. */
export function uploadAsanaJson(file: File, projectId: Project['id']) {
  return api.uploadAsanaJSON(file, projectId);
}

/** Saves a project's tasks as a file. */
export function downloadProjectCsv(projectId: Project['id']) {
  return api.downloadCsv(projectId);
}
