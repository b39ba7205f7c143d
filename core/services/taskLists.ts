import { api } from '../api/ApiClient.ts';
import type { Company } from '../records/company.ts';
import type { CompanyUser } from '../records/person.ts';
import type { Project } from '../records/project.ts';
import { answer, list, neededNumber } from '../records/record.ts';
import type { SortDirection } from '../records/sortDirection.ts';
import { type FoundTask, foundTask, type Task, task, taskInReview, type TaskUser, taskUser } from '../records/task.ts';

export type TaskTab = 'my_tasks' | 'waiting_on_me' | 'job_board' | 'manage' | 'new' | 'today_tasks' | 'past_due';

/** Empty for the server's own order. */
export type TaskSort =
  | 'priority'
  | 'sort-user'
  | 'created_at'
  | 'status'
  | 'status_updated'
  | 'updated_at'
  | 'project'
  | 'due_date'
  | 'activity'
  | 'worklist'
  | '';

export interface TaskPage {
  readonly tasks: readonly Task[];
  readonly task_users: readonly TaskUser[];
  readonly last_page: number;
  /** Over all pages, like the counts that follow. */
  readonly total_count: number;
  readonly in_progress_count: number;
  readonly not_started_count: number;
  readonly hold_count: number;
  readonly job_board_listed_task_ids: readonly Task['id'][];
  /** Task id to how often it was planned for a day that passed. */
  readonly slip_counts: Readonly<Record<string, number>>;
}

const taskPage = answer<TaskPage>({
  tasks: list(task),
  task_users: list(taskUser),
  last_page: 1,
  total_count: 0,
  in_progress_count: 0,
  not_started_count: 0,
  hold_count: 0,
  job_board_listed_task_ids: [],
  slip_counts: {},
});

/** One page of a person's, the team's or the job board's tasks. An empty filter lets all through. */
export function searchTasks(
  search: string,
  tab: TaskTab,
  sort: TaskSort,
  direction: SortDirection,
  _unused: readonly never[],
  page: number,
  userIds: readonly CompanyUser['id'][],
  status?: string,
  clientStatus?: string,
  hideGuest?: boolean,
  projectIds?: readonly Project['id'][],
  signal?: AbortSignal | null,
  owner?: 'mine' | 'all',
  pageSize?: number | null,
  scope?: 'mine' | 'all',
) {
  const filters = {
    search,
    tab,
    sort,
    direction,
    page,
    user_ids: userIds,
    status,
    client_status: clientStatus,
    hide_guest: hideGuest,
    project_ids: projectIds,
    owner,
    page_size: pageSize,
    scope,
  };
  return api.expecting(taskPage).get('tasks/search', filters, signal ?? undefined);
}

interface FoundTaskPage {
  readonly data: readonly FoundTask[];
  readonly current_page: number;
}
const foundTaskPage = answer<FoundTaskPage>({ data: list(foundTask), current_page: 1 });

/** Finds tasks by their titles, 20 a page; a user id of -1 stands for anybody. */
export function searchAllTasks(
  userId: CompanyUser['id'],
  acronym: string,
  title: string,
  page: number,
  sort = 'activity',
  priority: Task['priority'] = '',
  clientCompanyId: Company['id'] | '' = '',
  signal?: AbortSignal,
) {
  const filters = { user_id: userId, acronym, title, page, sort, priority, client_company_id: clientCompanyId };
  return api
    .expecting<{ readonly tasks: FoundTaskPage; readonly total: number }>({ tasks: foundTaskPage, total: 0 })
    .get('tasks/search_all', filters, signal);
}

/** The longest waiting first. */
export function getNeedsReviewTasks(signal?: AbortSignal) {
  return api.expecting({ tasks: list(taskInReview) }).get('tasks/needs-review', {}, signal);
}

/** The numbers beside the entries of the navigation. */
export function getNavCounts(signal?: AbortSignal) {
  return api.expecting<{ job_board_count: number }>({ job_board_count: neededNumber }).get('nav-counts', {}, signal);
}
