import type { Amount } from './amount.ts';
import type { CompanyUser } from './person.ts';
import { companyUser } from './person.ts';
import type { Project, ProjectResource } from './project.ts';
import { amount, instant, list, maybe, needed, neededFlag, neededNumber, record } from './record.ts';
import { type Tag, tag } from './tag.ts';
import type { StoredEntry } from './vault.ts';

export type TaskPriority = 'new' | 'high' | 'urgent' | 'regular' | 'active' | 'low' | 'hold';

/** A person's own view of a task. Days are "YYYY-MM-DD". */
export interface TaskUser {
  readonly id: number;
  readonly task_id: string;
  readonly company_user_id: number;
  readonly role: 'assigned' | 'owner';
  readonly next_work_day: string | null;
  readonly later_at: string | null;
  readonly parked_at: string | null;
  readonly snooze_until: string | null;
  readonly today_dismissed_on: string | null;
  readonly user: { readonly id: number; readonly name?: string };
}

/** The same in the answers about one task, with the whole member. */
export interface TaskMember extends TaskUser {
  readonly user: CompanyUser;
  /** The task's chat tells them. */
  readonly notify_messages: boolean;
}

/** How much of a task's contract is still free. */
export interface ContractHeadroom {
  readonly limit: number | null;
  readonly used: number;
  /** "$" for money, else hours. */
  readonly unit: string;
  /** Free part of the limit, 0 to 1. */
  readonly headroom_pct: number | null;
  readonly contract_name: string | null;
  readonly hours_limit?: number | null;
  readonly hours_used?: number | null;
  readonly eligible_picker_count?: number;
}

export const taskUser = record<TaskUser>({
  id: neededNumber,
  task_id: '',
  company_user_id: 0,
  role: 'assigned',
  user: { id: 0 },
});

export const taskMember = record<TaskMember>({ ...taskUser.fields, user: companyUser, notify_messages: false });

export const contractHeadroom = record<ContractHeadroom>({
  limit: amount,
  used: 0,
  unit: '$',
  headroom_pct: amount,
  hours_limit: maybe(amount),
  hours_used: maybe(amount),
});

/** A file or a link. */
export interface TaskFile extends Pick<
  ProjectResource,
  'id' | 'name' | 'filename' | 'file_path' | 'thumbnail' | 'type' | 'preview' | 'description' | 'instructions'
> {
  readonly has_vault_data?: boolean;
  /** Logins that are sealed with the key of the project's vault: a list, or the same as JSON text. */
  readonly vault_logins?: readonly StoredEntry[] | string | null;
}

export const taskFile = record<TaskFile>({ id: neededNumber, name: '', type: '' });

export interface Task {
  readonly id: string;
  readonly title: string;
  /** HTML. */
  readonly detail: string | null;
  readonly note: string | null;
  readonly project_id: string | null;
  readonly project_contract_id: number | null;
  readonly status: string;
  /** The one before it was offered on the job board, where that is known. */
  readonly prev_status?: string | null;
  readonly priority: TaskPriority | '';
  /** A day as written, with a time; "0000-00-00 00:00:00" for none. */
  readonly due_date: string | null;
  readonly owner: number | null;
  /** Who that is, in the answers about one task. */
  readonly owner_data?: Pick<CompanyUser, 'id' | 'name' | 'color' | 'image_url' | 'avatar_url'> | null;
  readonly owner_company_id: number | null;
  readonly client_company_id: number | null;
  readonly users: readonly { readonly company_user_id: number }[];
  readonly task_users: readonly TaskUser[];
  readonly tags: readonly Tag[];
  readonly files: readonly TaskFile[];
  readonly parent_task_id: string | null;
  /** True when the task has sub-tasks. */
  readonly child_task_id: boolean;
  readonly sort_order: number | null;
  /** Of support tickets alone. */
  readonly category: string | null;
  /** Hours. */
  readonly estimate: Amount | null;
  readonly fixed_price: number | null;
  readonly worker_fixed_payout: number | null;
  readonly worker_payout_approved: boolean;
  readonly branch: string | null;
  readonly pr: string | null;
  readonly external_task_url: string | null;
  readonly is_on_hold: boolean;
  readonly is_dismissed: boolean;
  readonly is_unseen: boolean;
  readonly needs_direction: boolean;
  readonly recurrence_group_id: string | null;
  readonly recurrence_type: 'after_completion' | 'fixed_schedule' | null;
  /** So many units, or the weekday (Sunday 0), the day of the month or the days before its end. */
  readonly recurrence_interval: number | null;
  readonly recurrence_unit: 'days' | 'weeks' | 'months' | 'years' | null;
  readonly recurrence_schedule: 'first_of_month' | 'days_from_end' | 'day_of_week' | 'day_of_month' | null;
  readonly recurrence_active: boolean;
  readonly job_board_meta: ContractHeadroom | null;
  readonly changed_status_at: string | null;
  readonly changed_status_by: number | null;
  readonly created_at: string;
  readonly updated_at: string;
  readonly deleted_at: string | null;
  readonly last_message_at: string | null;
  readonly last_task_message_created_at: string | null;
  readonly num_unread_messages: number;
  readonly has_quiet_unread?: boolean;
}

export const task = record<Task>({
  id: needed,
  title: '',
  status: '',
  priority: '',
  project_contract_id: maybe(neededNumber),
  owner: maybe(neededNumber),
  owner_company_id: maybe(neededNumber),
  client_company_id: maybe(neededNumber),
  users: list(record<Task['users'][number]>({ company_user_id: neededNumber })),
  task_users: list(taskUser),
  tags: list(tag),
  files: list(taskFile),
  child_task_id: false,
  sort_order: maybe(neededNumber),
  fixed_price: maybe(amount),
  worker_fixed_payout: maybe(amount),
  worker_payout_approved: false,
  is_on_hold: false,
  is_dismissed: false,
  is_unseen: false,
  needs_direction: false,
  recurrence_active: false,
  job_board_meta: maybe(contractHeadroom),
  created_at: '',
  updated_at: '',
  deleted_at: instant,
  num_unread_messages: 0,
});

/** A task as the search gives it. */
export interface FoundTask extends Task {
  readonly project: Pick<Project, 'id' | 'acronym' | 'client_color'> | null;
  /** The members of its project, whom a picker offers first. */
  readonly users: Task['users'];
  readonly last_activity: TaskActivity;
}

export const foundTask = record<FoundTask>({
  ...task.fields,
  last_activity: { type: 'update', at: '' },
});

/** What last happened to a task. */
export interface TaskActivity {
  readonly type: 'comment' | 'status' | 'update' | 'created' | 'completed' | 'closed';
  readonly at: string;
}

/** Somebody or something that a task waits for. */
export interface TaskBlocker {
  readonly id: number;
  readonly task_id: string;
  readonly blocker_user_id: number | null;
  readonly blocker_label: 'Client' | null;
  readonly blocker_user: Pick<CompanyUser, 'id' | 'name'> | null;
  readonly note: string | null;
  readonly waiting_since: string;
  readonly reply_received_at: string | null;
  readonly reply_answers_question: boolean | null;
  readonly assignee_company_user_id: number | null;
}

export const taskBlocker = record<TaskBlocker>({
  id: neededNumber,
  task_id: '',
  waiting_since: '',
  reply_answers_question: maybe(neededFlag),
});

/** A task that waits for somebody's review. */
export interface TaskInReview extends Pick<Task, 'id' | 'title' | 'status'> {
  readonly project_name: string | null;
  readonly client_name: string | null;
  readonly stage_title: string;
  /** "#rrggbb". */
  readonly stage_color: string;
  /** Names. */
  readonly assignees: readonly string[];
  readonly days_in_stage: number | null;
}

export const taskInReview = record<TaskInReview>({
  id: needed,
  title: '',
  status: '',
  stage_title: '',
  stage_color: '',
  assignees: [],
});

/** One status of the company's task workflow. */
export interface StatusRow {
  readonly value: string;
  readonly title: string;
  readonly color: string;
  readonly visible: boolean;
  readonly order?: number;
  readonly bucket?: 'planning' | 'doing' | 'review' | 'done' | null;
  /** Set for a stage: a finer step inside one of these states. Every stage says what comes next and whose move it is. */
  readonly parent_value?: 'active' | 'done' | 'closed' | 'hold' | null;
  readonly next_action?: string | null;
  readonly responsibility?: 'assignee' | 'owner' | 'client' | 'specific_user' | 'deployer' | 'external' | null;
  /** How a task in a stage of "done" is confirmed. */
  readonly confirm_trigger?: 'manual' | 'human_approval' | null;
}

/** The workflow goes back to the server whole: a row that lacks its value must not get lost here. */
export const statusRow = record<StatusRow>({ value: '', title: '', color: '', visible: false });
