/** Stages of an active lead, in the board's order. */
export type LeadStage = 'prospect' | 'lead' | 'connected' | 'qualified';
export type LeadStatus = LeadStage | 'unqualified' | 'do_not_contact';
export type LeadSource = 'form' | 'list' | 'referral' | 'manual';
export type LeadChannel = 'call' | 'sms' | 'whatsapp' | 'email';
export type TimeOfDay = 'morning' | 'afternoon' | 'evening';
export type LeadOutcome =
  | 'connected'
  | 'voicemail'
  | 'no_answer'
  | 'done'
  | 'delivered'
  | 'read'
  | 'replied'
  | 'skipped';

/** Somebody on the way to becoming a client. Days are "YYYY-MM-DD", instants UTC. */
export interface Lead {
  readonly id: number;
  readonly name: string | null;
  readonly company_name: string | null;
  readonly email: string | null;
  /** As typed. */
  readonly phone: string | null;
  readonly phone_type: 'cell' | 'work' | 'office' | null;
  /** Null in these three: nobody has found out yet. */
  readonly phone_confirmed_mobile: boolean | null;
  readonly phone_reachable: boolean | null;
  readonly has_whatsapp: boolean | null;
  /** May lack its scheme. */
  readonly website: string | null;
  readonly city: string | null;
  readonly timezone: string | null;
  readonly source: LeadSource;
  /** The campaign, list or form. */
  readonly source_detail: string | null;
  readonly ad_set: string | null;
  /** Name of a `Creative`. */
  readonly ad_creative: string | null;
  readonly status: LeadStatus;
  readonly notes: string | null;
  readonly next_activity: string | null;
  readonly next_activity_at: string | null;
  /** "HH:mm". */
  readonly next_activity_time: string | null;
  readonly appointment_at: string | null;
  readonly appointment_cancelled_at: string | null;
  /** The sequence that the lead is on, and its day 1. */
  readonly cadence_id: number | null;
  readonly cadence_started_on: string | null;
  readonly sequence_last_day: number | null;
  /** The sequence that was stopped last. */
  readonly past_cadence_id: number | null;
  readonly past_cadence_started_on: string | null;
  readonly past_sequence_last_day: number | null;
  readonly cadence_ended_on: string | null;
  readonly last_connected_at: string | null;
  readonly converted_client_id: string | null;
  /** To read before anybody contacts the lead. */
  readonly contact_warning: string | null;
  /** Name of the user's own company, for messages. */
  readonly my_company: string;
}

export interface LeadActivity {
  readonly id: number;
  readonly type: LeadChannel | 'meeting' | 'note' | 'status_change';
  readonly occurred_at: string | null;
  readonly outcome: LeadOutcome | null;
  readonly body: string | null;
  /** "in" for what the lead sent. */
  readonly direction: 'in' | null;
}

export interface RemovedLead {
  readonly id: number;
  readonly name: string | null;
  readonly company_name: string | null;
  readonly removed_reason: 'deleted' | 'unqualified' | 'do_not_contact';
  readonly removed_at: string | null;
  readonly can_restore: boolean;
}

/** A follow-up sequence. */
export interface Cadence {
  readonly id: number;
  readonly name: string;
  readonly is_default: boolean;
  /** The server sends its e-mails; all other steps stay with people. */
  readonly sends_automatically: boolean;
  readonly steps: readonly CadenceStep[];
}

export interface CadenceStep {
  readonly id: number;
  /** Business days after the day on which the sequence started. */
  readonly day_offset: number;
  readonly time_of_day: TimeOfDay;
  readonly channel: LeadChannel;
  readonly label: string;
  /** Texts with placeholders such as {name}. */
  readonly subject: string | null;
  readonly body: string | null;
  readonly voicemail_body: string | null;
  readonly requires_reply: boolean;
  /** Only when the step before got no answer. */
  readonly is_fallback: boolean;
}

/** A step that is due for one lead. */
export interface DueStep extends Pick<
  CadenceStep,
  'channel' | 'label' | 'is_fallback' | 'subject' | 'body' | 'voicemail_body'
> {
  readonly step_id: number;
  readonly lead_id: number;
  readonly lead_name: string | null;
  readonly company_name: string | null;
  /** 1 on the day on which the sequence started. */
  readonly lead_day: number;
  readonly time_of_day: TimeOfDay | null;
  readonly due_on: string;
  readonly phone_type: Lead['phone_type'];
  /** An earlier step whose result is still open. */
  readonly confirm?: {
    readonly step_id: number;
    readonly channel: LeadChannel;
    readonly label: string;
    readonly occurred_at: string;
  };
}

/** What to say on a sales call. */
export interface CallAid {
  readonly script: string;
  readonly categories: readonly {
    readonly name: string;
    readonly script: string;
    readonly items: readonly CallAidEntry[];
  }[];
}

export interface CallAidEntry {
  readonly id: number;
  readonly title: string;
  readonly blocks: readonly { readonly label: string; readonly text: string }[];
}

/** An address to which a form on the company's own site posts. */
export interface LeadForm {
  readonly id: number;
  readonly name: string;
  readonly key: string;
  readonly enabled: boolean;
  readonly submission_count: number;
  readonly last_submission_at: string | null;
}

/** An ad that brought leads in, known by its name. */
export interface Creative {
  readonly name: string;
  readonly headline: string | null;
  readonly image_url: string | null;
  readonly leads: number;
}
