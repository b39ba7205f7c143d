import type { Task, TaskUser } from '#core/records/task.ts';

/** A task without what follows from its people, its project, its chat and its clock. */
export interface TaskRow extends Omit<
  Task,
  | 'owner_data'
  | 'client_company_id'
  | 'users'
  | 'task_users'
  | 'tags'
  | 'child_task_id'
  | 'worker_payout_approved'
  | 'is_dismissed'
  | 'is_unseen'
  | 'job_board_meta'
  | 'last_message_at'
  | 'last_task_message_created_at'
  | 'num_unread_messages'
  | 'has_quiet_unread'
> {
  readonly owner_company_id: number;
  readonly tag_ids: readonly number[];
  readonly worker_payout_approved_at: string | null;
  /** Who was on the task when its payout was approved. Without it, the payout is for whoever has the task. */
  readonly worker_payout_company_user_id?: number;
  /** The next one of its series as the server made it when this one was finished. */
  readonly next_made?: { readonly task: TaskRow; readonly people: readonly TaskUserRow[] } | null;
}

export interface TaskUserRow extends Omit<TaskUser, 'user'> {
  /** Somebody else has put the person on the task, and he or she has not opened it since. */
  readonly is_unseen: boolean;
}

export interface TaskRecords {
  tasks: TaskRow[];
  taskUsers: TaskUserRow[];
}
