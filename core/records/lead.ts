import {
  byKey,
  day,
  instant,
  maybe,
  needed,
  neededFlag,
  neededNumber,
  Reader,
  record,
  text,
  neededList,
  wholeListOrNone,
} from './record.ts';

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

export const lead = record<Lead>({
  id: neededNumber,
  name: text,
  company_name: text,
  email: text,
  phone: text,
  phone_confirmed_mobile: maybe(neededFlag),
  phone_reachable: maybe(neededFlag),
  has_whatsapp: maybe(neededFlag),
  website: text,
  city: text,
  timezone: text,
  source: 'manual',
  source_detail: text,
  ad_set: text,
  ad_creative: text,
  status: 'lead',
  notes: text,
  next_activity: text,
  next_activity_at: day,
  next_activity_time: text,
  appointment_at: instant,
  appointment_cancelled_at: instant,
  cadence_id: maybe(neededNumber),
  cadence_started_on: day,
  sequence_last_day: maybe(neededNumber),
  past_cadence_id: maybe(neededNumber),
  past_cadence_started_on: day,
  past_sequence_last_day: maybe(neededNumber),
  cadence_ended_on: day,
  last_connected_at: instant,
  contact_warning: text,
  my_company: '',
});

export interface LeadActivity {
  readonly id: number;
  readonly type: LeadChannel | 'meeting' | 'note' | 'status_change';
  /** With a time it is an instant, else that day. */
  readonly occurred_at: string | null;
  readonly outcome: LeadOutcome | null;
  readonly body: string | null;
  /** "in" for what the lead sent. */
  readonly direction: 'in' | null;
}

export const leadActivity = record<LeadActivity>({
  id: neededNumber,
  type: 'note',
  occurred_at: instant,
  body: text,
});

export interface RemovedLead {
  readonly id: number;
  readonly name: string | null;
  readonly company_name: string | null;
  readonly removed_reason: 'deleted' | 'unqualified' | 'do_not_contact';
  readonly removed_at: string | null;
  readonly can_restore: boolean;
}

export const removedLead = record<RemovedLead>({
  id: neededNumber,
  name: text,
  company_name: text,
  removed_reason: 'deleted',
  removed_at: instant,
  can_restore: false,
});

/** A follow-up sequence. */
export interface Cadence {
  readonly id: number;
  readonly name: string;
  readonly is_default: boolean;
  /** The server sends its e-mails; all other steps stay with people. */
  readonly sends_automatically: boolean;
  /** None where not all could be read: they are saved whole, so nobody may edit them then. */
  readonly steps: readonly CadenceStep[] | null;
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

const cadenceStep = record<CadenceStep>({
  id: neededNumber,
  day_offset: 0,
  time_of_day: 'morning',
  channel: 'call',
  label: '',
  subject: text,
  body: text,
  voicemail_body: text,
  requires_reply: false,
  is_fallback: false,
});

export const cadence = record<Cadence>({
  id: neededNumber,
  name: '',
  is_default: false,
  sends_automatically: false,
  steps: wholeListOrNone(cadenceStep),
});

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
  readonly confirm?: OpenResult | null;
}

export interface OpenResult {
  readonly step_id: number;
  readonly channel: LeadChannel;
  readonly label: string;
  readonly occurred_at: string | null;
}

export const dueStep = record<DueStep>({
  step_id: neededNumber,
  lead_id: neededNumber,
  lead_name: text,
  company_name: text,
  lead_day: 0,
  channel: 'call',
  label: '',
  due_on: '',
  is_fallback: false,
  subject: text,
  body: text,
  voicemail_body: text,
  confirm: maybe(record<OpenResult>({ step_id: neededNumber, channel: 'call', label: '', occurred_at: instant })),
});

/** A step that is left out for one lead. */
export interface DroppedStep {
  readonly step_id: number;
  readonly lead_id: number;
  readonly due_on: string;
  readonly label: string;
  readonly channel: LeadChannel;
  /** Goes on a sentence: "the number takes no texts". */
  readonly reason: string;
  /** What can be done in its place, as verbs: "call", "email". */
  readonly instead: readonly string[];
}

export const droppedStep = record<DroppedStep>({
  step_id: neededNumber,
  lead_id: neededNumber,
  due_on: '',
  label: '',
  channel: 'call',
  reason: '',
  instead: [],
});

/** What was logged on one day, by how it went. */
export interface LeadWorkDay {
  readonly date: string;
  readonly done: number;
  readonly connected: number;
  readonly skipped: number;
}

export const leadWorkDay = record<LeadWorkDay>({ date: needed, done: 0, connected: 0, skipped: 0 });

/** How many of the leads started in the last `days` days have replied. */
export interface ReplyScore {
  readonly contacted: number;
  readonly replied: number;
  readonly days: number;
}

export const replyScore = record<ReplyScore>({ contacted: 0, replied: 0, days: 0 });

/** What to say on a sales call. It is saved whole. */
export interface CallAid {
  readonly script: string;
  readonly categories: readonly CallAidSection[];
}

export interface CallAidSection {
  readonly name: string;
  /** How it is opened: questions to ask, what to listen for. */
  readonly script: string;
  readonly items: readonly CallAidEntry[];
}

export interface CallAidEntry {
  /** Given by the server; a new one has none. */
  readonly id?: number;
  readonly title: string;
  readonly blocks: readonly CallAidBlock[];
}

export interface CallAidBlock {
  readonly label: string;
  readonly text: string;
}

const callAidBlock = record<CallAidBlock>({ label: '', text: '' });
const callAidEntry = record<CallAidEntry>({ id: neededNumber, title: '', blocks: neededList(callAidBlock) });
const callAidSection = record<CallAidSection>({ name: '', script: '', items: neededList(callAidEntry) });
export const callAid = record<CallAid>({ script: '', categories: neededList(callAidSection) });

export type CallAidMark = 'up' | 'down';
const neededMark = new Reader((sent) => (sent === 'up' || sent === 'down' ? (sent satisfies CallAidMark) : undefined));

/** By the entry's id: how it went down with one lead, and on how many calls it has landed. */
export const callAidMarks = byKey(neededMark);
export const callAidUsage = byKey(record<{ readonly up: number }>({ up: 0 }));

/** An address to which a form on the company's own site posts. */
export interface LeadForm {
  readonly id: number;
  readonly name: string;
  readonly key: string;
  readonly enabled: boolean;
  readonly submission_count: number;
  readonly last_submission_at: string | null;
}

export const leadForm = record<LeadForm>({
  id: neededNumber,
  name: '',
  key: needed,
  enabled: false,
  submission_count: 0,
  last_submission_at: instant,
});

/** An ad that brought leads in, known by its name. */
export interface Creative {
  readonly name: string;
  readonly headline: string | null;
  readonly image_url: string | null;
  readonly leads: number;
}

export const creative = record<Creative>({ name: needed, headline: text, image_url: text, leads: 0 });

/** The ad that brought a lead in, as the lead's own record has it. */
export type LeadCreative = Pick<Creative, 'headline' | 'image_url'>;

export const leadCreative = record<LeadCreative>({ headline: text, image_url: text });
