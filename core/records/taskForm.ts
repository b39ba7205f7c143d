import type { Amount } from './amount.ts';
import type { Attachment } from './attachment.ts';
import type { CompanyUser } from './person.ts';
import type { Tag } from './tag.ts';
import type { Task } from './task.ts';

/** What people change of a task, as it is sent: numbers may be texts as typed, and an empty text means none. */
export interface TaskForm extends Pick<
  Task,
  | 'title'
  | 'detail'
  | 'note'
  | 'project_id'
  | 'project_contract_id'
  | 'status'
  | 'priority'
  | 'due_date'
  | 'owner'
  | 'external_task_url'
  | 'branch'
  | 'needs_direction'
  | 'worker_payout_approved'
> {
  readonly tags: readonly Tag['id'][];
  readonly estimate: Amount | null;
  readonly fixed_price: Amount | null;
  readonly worker_fixed_payout: Amount | null;
  /** The whole list. */
  readonly attachments: readonly Attachment[];
}

/** A task to be made; the client makes its id. */
export type NewTask = Pick<Task, 'id' | 'title' | 'project_id'> &
  Partial<TaskForm & TaskRecurrence & Pick<Task, 'parent_task_id' | 'child_task_id'>> & {
    /** Those to assign. */
    readonly users?: readonly CompanyUser['id'][];
  };

/** When a task comes again. */
export interface TaskRecurrence extends Pick<Task, 'recurrence_type' | 'recurrence_unit' | 'recurrence_schedule'> {
  readonly recurrence_interval: Amount | null;
  readonly recurrence_active?: boolean;
}

/** Why a task may not be offered on the job board yet. */
export interface ListingBlocker {
  readonly type: string;
  readonly message: string;
  /** What settles it: fields to send with the next attempt. */
  readonly resolution?: { readonly label: string; readonly apply?: Partial<TaskForm> };
}
