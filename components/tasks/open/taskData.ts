/*
 * Turns a task record, which may lack anything but its id, into the flat shape that the form
 * edits. `toTaskData` puts an empty value of the right kind in place of what is absent or null,
 * such as "" for a text, an empty list for tags and null for the owner, so a form can be drawn
 * before the task is loaded. It changes neither the record nor anything shared, and returns a new
 * object at each call.
 */
import type { Task } from '#core/records/task.ts';

/**
 * What is edited of a task, in the form of its fields: numbers as typed, "" for none, tags by id. `TaskDetailsFields` works
 * on it for a task that exists and for one that is still being written.
 */
export interface TaskData extends Pick<
  Task,
  | 'project_contract_id'
  | 'owner'
  | 'owner_data'
  | 'priority'
  | 'worker_payout_approved'
  | 'recurrence_group_id'
  | 'recurrence_type'
  | 'recurrence_unit'
  | 'recurrence_schedule'
  | 'recurrence_active'
> {
  readonly id: Task['id'];
  readonly title: string;
  /** HTML. */
  readonly detail: string;
  readonly note: string;
  readonly project_id: string;
  /** "YYYY-MM-DD". */
  readonly due_date: string;
  readonly status: string;
  readonly tags: readonly number[];
  readonly estimate: string;
  readonly fixed_price: string;
  readonly worker_fixed_payout: string;
  readonly external_task_url: string;
  readonly branch: string;
  readonly recurrence_interval: string;
}

/**
 * With `??`, a zero is kept: 0 becomes "0", while null and undefined become "".
 */
const typed = (value: string | number | null | undefined) => String(value ?? '');

/**
 * The due date loses its time of day: "YYYY-MM-DD hh:mm:ss" is cut to its first ten characters. A
 * date whose year is "0000" counts as none and becomes "", as does a missing one.
 */
export function toTaskData(task: Partial<Task> & Pick<Task, 'id'>): TaskData {
  return {
    id: task.id,
    title: task.title ?? '',
    detail: task.detail ?? '',
    note: task.note ?? '',
    project_id: task.project_id ?? '',
    project_contract_id: task.project_contract_id ?? null,
    due_date: task.due_date?.startsWith('0000') ? '' : (task.due_date ?? '').slice(0, 10),
    status: task.status ?? '',
    priority: task.priority ?? '',
    tags: (task.tags ?? []).map(({ id }) => id),
    owner: task.owner ?? null,
    owner_data: task.owner_data ?? null,
    estimate: typed(task.estimate),
    fixed_price: typed(task.fixed_price),
    worker_fixed_payout: typed(task.worker_fixed_payout),
    worker_payout_approved: task.worker_payout_approved ?? false,
    external_task_url: task.external_task_url ?? '',
    branch: task.branch ?? '',
    recurrence_group_id: task.recurrence_group_id ?? null,
    recurrence_type: task.recurrence_type ?? null,
    recurrence_interval: typed(task.recurrence_interval),
    recurrence_unit: task.recurrence_unit ?? null,
    recurrence_schedule: task.recurrence_schedule ?? null,
    recurrence_active: task.recurrence_active ?? false,
  };
}
