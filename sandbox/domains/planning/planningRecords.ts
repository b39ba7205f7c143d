import type { Commitment, DayPlan, TimeBlock } from '#core/records/planning.ts';

export interface DayPlanRow {
  readonly company_user_id: number;
  readonly plan: DayPlan;
}

export interface PlanBlockRow extends TimeBlock {
  readonly company_user_id: number;
  readonly date: string;
}

export interface CommitmentRow extends Omit<
  Commitment,
  'status' | 'made_by' | 'made_to' | 'project' | 'client' | 'task'
> {
  /** "proposed": another person wrote it down, and whoever is to keep it has not said yes. */
  readonly status: Commitment['status'] | 'proposed' | 'declined';
  /** The message that holds the promise; none when it was written down by hand. */
  readonly source_message_id: string | null;
  /** What was done for it so far, oldest first. */
  readonly progress?: readonly {
    readonly note: string;
    readonly next_step: string;
    readonly next_date: string | null;
    readonly logged_at: string;
  }[];
}

export interface TodayNoteRow {
  readonly company_user_id: number;
  /** HTML. */
  readonly notes: string;
}

export interface PlanningRecords {
  dayPlans: DayPlanRow[];
  planBlocks: PlanBlockRow[];
  commitments: CommitmentRow[];
  todayNotes: TodayNoteRow[];
}
