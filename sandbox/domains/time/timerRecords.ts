import type { Timer, TimerHistoryEntry } from '#core/records/timer.ts';

/** A timer without what follows from its task, project, client, person and contract. */
export interface TimerRow extends Pick<
  Timer,
  | 'id'
  | 'created_at'
  | 'restarted_at'
  | 'duration'
  | 'report_at'
  | 'reviewed_at'
  | 'reviewed_by_company_user_id'
  | 'task_id'
  | 'project_id'
  | 'client_id'
  | 'company_user_id'
  | 'notes'
  | 'invoice_notes'
  | 'admin_notes'
  | 'contract_id'
  | 'invoice_id'
  | 'invoice_duration'
  | 'invoiced_at'
  | 'exported_at'
> {
  readonly status: 'running' | 'paused';
  /** The worker's own rate when the timer started. */
  readonly user_rate: number | null;
  /** Set by hand, or by the invoice that fixed it. */
  readonly client_rate: number | null;
  /** Whether a contract's own price pays for it, as the invoice has it that fixed that; later terms don't count there. */
  readonly is_covered?: boolean;
  readonly is_billable: boolean;
  readonly is_ai_assisted: boolean;
  readonly is_paid: boolean;
  /** The worker payment that covers it. */
  readonly payment_id: number | null;
  /** What the worker earned an hour while the timer had no rate of its own, as it stood when it was paid. */
  readonly paid_rate: number | null;
  /** The line of an invoice under which its task's time was last changed together; it stays one line. */
  readonly task_line: number | null;
}

export type TimerHistoryRow = TimerHistoryEntry & { readonly timer_id: number };

export interface TimerRecords {
  timers: TimerRow[];
  timerHistory: TimerHistoryRow[];
}
