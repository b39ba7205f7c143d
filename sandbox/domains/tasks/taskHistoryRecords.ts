import type { TaskBlocker } from '#core/records/task.ts';

export type TaskBlockerRow = Omit<TaskBlocker, 'blocker_user'>;

/** Somebody took a task from the job board. */
export interface JobClaimRow {
  readonly task_id: string;
  readonly company_user_id: number;
  readonly claimed_at: string;
}

/** Somebody has hidden a task on offer from himself or herself. */
export interface JobDismissalRow {
  readonly task_id: string;
  readonly company_user_id: number;
}

/** As the code host keeps it. */
export interface PullRequestRow {
  readonly url: string;
  readonly state: 'open' | 'closed';
  readonly merged: boolean;
  readonly mergeable_state: 'clean' | 'blocked' | 'dirty' | 'behind';
  readonly draft: boolean;
  readonly reviews: { readonly approved: number; readonly changes_requested: number; readonly commented: number };
  readonly checks: {
    readonly total: number;
    readonly success: number;
    readonly failure: number;
    readonly pending: number;
  };
}

/** What somebody typed in a task's chat and has not sent. */
export interface TaskDraftRow {
  readonly task_id: string;
  readonly company_user_id: number;
  /** HTML; null once it was sent or taken back. */
  readonly message: string | null;
  /** Milliseconds, by the clock of the page that sent it. */
  readonly saved_at: number;
}

/** A status that a task had before its present one. */
export interface FormerStatusRow {
  readonly task_id: string;
  readonly to_status: string;
  readonly changed_at: string;
  readonly changed_by?: number | null;
}

/** A day for which a task was planned and on which it was not finished. */
export interface SlipRow {
  readonly task_id: string;
  readonly company_user_id: number;
  readonly scheduled_for: string;
}

/** The machine whose agent works on a task now. */
export interface TaskLeaseRow {
  readonly task_id: string;
  readonly machine_id: string;
  readonly company_user_id: number;
  /** Milliseconds. */
  readonly beat_at: number;
}

export interface TaskHistoryRecords {
  taskBlockers: TaskBlockerRow[];
  jobClaims: JobClaimRow[];
  jobDismissals: JobDismissalRow[];
  pullRequests: PullRequestRow[];
  taskDrafts: TaskDraftRow[];
  formerStatuses: FormerStatusRow[];
  slips: SlipRow[];
  taskLeases: TaskLeaseRow[];
}
