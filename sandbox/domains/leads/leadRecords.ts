import type { Cadence, CadenceStep, CallAid, Creative, Lead, LeadActivity, LeadForm } from '#core/records/lead.ts';

/** A lead without what follows from its sequence, its activities and the company. */
export interface LeadRow extends Omit<
  Lead,
  'sequence_last_day' | 'past_sequence_last_day' | 'last_connected_at' | 'my_company'
> {
  readonly company_id: number;
  readonly created_at: string;
  /** The form that brought it in. */
  readonly form_id: number | null;
  /** Set on removed leads: by their status, else because they were deleted. */
  readonly removed_at: string | null;
  /** They unsubscribed, or mail to them came back. */
  readonly email_suppressed: boolean;
  /** Requests to be left alone that somebody has judged to be no concern of this lead; missing: none. */
  readonly dismissed_requests?: readonly string[];
  /** Activities up to this id belong to an earlier sequence. */
  readonly cadence_after: number;
  /** Steps whose time had gone when the lead was put where it is on the sequence. */
  readonly passed_steps: readonly CadenceStep['id'][];
}

export interface LeadActivityRow extends LeadActivity {
  readonly lead_id: number;
  /** The step of the lead's sequence that it settled. */
  readonly step_id: number | null;
  /** The lead has answered. */
  readonly is_reply: boolean;
  /** Nobody has to ask later what came of it. */
  readonly is_settled: boolean;
}

export interface CadenceRow extends Cadence {
  readonly company_id: number;
  readonly steps: readonly CadenceStep[];
}

export interface LeadRecords {
  leads: LeadRow[];
  leadActivities: LeadActivityRow[];
  cadences: CadenceRow[];
  leadForms: (Omit<LeadForm, 'submission_count' | 'last_submission_at'> & { company_id: number })[];
  creatives: (Omit<Creative, 'leads'> & { company_id: number })[];
  callAids: { company_id: number; aid: CallAid }[];
  /** How an entry of the call aid went down with one lead. */
  callAidMarks: { lead_id: number; entry_id: number; mark: 'up' | 'down' }[];
}
