import type { Cadence, CallAid, Creative, Lead, LeadActivity, LeadForm } from '#core/records/lead.ts';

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
}

export interface LeadActivityRow extends LeadActivity {
  readonly lead_id: number;
  /** The step of the lead's sequence that it settled. */
  readonly step_id: number | null;
}

export interface LeadRecords {
  leads: LeadRow[];
  leadActivities: LeadActivityRow[];
  cadences: (Cadence & { company_id: number })[];
  leadForms: (Omit<LeadForm, 'submission_count' | 'last_submission_at'> & { company_id: number })[];
  creatives: (Omit<Creative, 'leads'> & { company_id: number })[];
  callAids: { company_id: number; aid: CallAid }[];
  /** How an entry of the call aid went down with one lead. */
  callAidMarks: { lead_id: number; entry_id: number; mark: 'up' | 'down' }[];
}
