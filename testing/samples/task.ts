import type { Tag } from '#core/records/tag.ts';
import type { FoundTask, StatusRow, Task, TaskBlocker, TaskFile, TaskMember, TaskUser } from '#core/records/task.ts';
import type { TaskDetails } from '#core/services/tasks.ts';
import { ME, MY_COMPANY_ID, sampleCompanyUser } from './person.ts';

/** An open task that nobody is on, outside of projects. */
export function sampleTask(fields: Partial<Task> = {}): Task {
  return {
    id: 'a1',
    title: 'Fix the map',
    detail: null,
    note: null,
    project_id: null,
    project_contract_id: null,
    status: 'open',
    priority: '',
    due_date: null,
    owner: null,
    owner_company_id: MY_COMPANY_ID,
    client_company_id: null,
    users: [],
    task_users: [],
    tags: [],
    files: [],
    parent_task_id: null,
    child_task_id: false,
    sort_order: null,
    category: null,
    estimate: null,
    fixed_price: null,
    worker_fixed_payout: null,
    worker_payout_approved: false,
    branch: null,
    pr: null,
    external_task_url: null,
    is_on_hold: false,
    is_dismissed: false,
    is_unseen: false,
    needs_direction: false,
    recurrence_group_id: null,
    recurrence_type: null,
    recurrence_interval: null,
    recurrence_unit: null,
    recurrence_schedule: null,
    recurrence_active: false,
    job_board_meta: null,
    changed_status_at: null,
    changed_status_by: null,
    created_at: '2026-01-05 09:00:00',
    updated_at: '2026-01-05 09:00:00',
    deleted_at: null,
    last_message_at: null,
    last_task_message_created_at: null,
    num_unread_messages: 0,
    ...fields,
  };
}

export function sampleFoundTask(fields: Partial<FoundTask> = {}): FoundTask {
  const task = sampleTask(fields);
  return { ...task, project: null, last_activity: { type: 'created', at: task.created_at }, ...fields };
}

/** The signed-in person on a task. Ids follow the person, so that people on one task differ. */
export function sampleTaskUser(fields: Partial<TaskUser> = {}): TaskUser {
  const { company_user_id = ME } = fields;
  return {
    id: company_user_id + 1000,
    task_id: 'a1',
    company_user_id,
    role: 'assigned',
    next_work_day: null,
    later_at: null,
    parked_at: null,
    snooze_until: null,
    today_dismissed_on: null,
    user: { id: company_user_id % 1000 },
    ...fields,
  };
}

/** The same with the whole member, as answers about one task have it. */
export function sampleTaskMember(fields: Partial<TaskMember> = {}): TaskMember {
  const { user = sampleCompanyUser({ id: fields.company_user_id ?? ME }) } = fields;
  return { ...sampleTaskUser(fields), notify_messages: true, ...fields, user };
}

export function sampleTag(fields: Partial<Tag> = {}): Tag {
  const { id = 1 } = fields;
  return { id, title: `Tag ${id}`, project_id: 'p1', ...fields };
}

export function sampleTaskFile(fields: Partial<TaskFile> = {}): TaskFile {
  const { id = 1, file_path = `${id}.pdf` } = fields;
  return {
    id,
    name: `File ${id}`,
    filename: file_path,
    file_path,
    thumbnail: null,
    type: 'application/pdf',
    preview: null,
    description: null,
    instructions: null,
    ...fields,
  };
}

/** A task waits for the signed-in owner. */
export function sampleBlocker(fields: Partial<TaskBlocker> = {}): TaskBlocker {
  return {
    id: 1,
    task_id: 'a1',
    blocker_user_id: ME,
    blocker_label: null,
    blocker_user: null,
    note: null,
    waiting_since: '2026-03-02 09:00:00',
    reply_received_at: null,
    reply_answers_question: null,
    assignee_company_user_id: null,
    ...fields,
  };
}

/** A status named after its value. */
export function sampleStatus(fields: Partial<StatusRow> = {}): StatusRow {
  const { value = 'open' } = fields;
  return { value, title: value, color: '#32cd32', visible: true, ...fields };
}

/** The whole answer about a task in no project, with nobody on it. */
export function sampleTaskDetails(task: Partial<Task> = {}, rest: Partial<TaskDetails> = {}): TaskDetails {
  return {
    task: { ...sampleTask(task), unread_by_room: {}, quiet_by_room: {}, accessible_rooms: [] },
    project: { owner_company_id: MY_COMPANY_ID, client_company_id: null, owner_company_name: '', client_name: null },
    project_users: [],
    task_users: [],
    project_members: [],
    linked_company_users: [],
    ticket_creator: null,
    status_history: [],
    logs: [],
    draft_message: null,
    resources: [],
    tags: [],
    ...rest,
  };
}
