import { api } from '../api/ApiClient.ts';
import { jsonBody } from '../api/jsonBody.ts';
import { apiPath } from '../lib/apiPath.ts';
import {
  type Cadence,
  type Lead,
  type LeadActivity,
  lead,
  leadActivity,
  leadCreative,
  type LeadOutcome,
  removedLead,
} from '../records/lead.ts';
import { list, maybe, neededFlag } from '../records/record.ts';
import type { ServiceResult } from '../records/result.ts';

type WrittenText =
  | 'name'
  | 'company_name'
  | 'email'
  | 'phone'
  | 'source_detail'
  | 'website'
  | 'city'
  | 'timezone'
  | 'ad_set'
  | 'ad_creative'
  | 'notes'
  | 'next_activity'
  /** "YYYY-MM-DD". */
  | 'next_activity_at'
  /** "HH:mm". */
  | 'next_activity_time';

/** What people change of a lead, one field at a time; an empty text for none. */
export interface LeadChanges
  extends
    Readonly<Partial<Record<WrittenText, string>>>,
    Partial<Pick<Lead, 'source' | 'status' | 'phone_confirmed_mobile' | 'phone_reachable' | 'has_whatsapp'>> {
  readonly phone_type?: NonNullable<Lead['phone_type']> | '';
  readonly dismiss_contact_warning?: true;
}

/** A lead as somebody types it in; empty texts for what isn't known. */
export interface NewLead extends Readonly<
  Record<Exclude<WrittenText, 'next_activity' | 'next_activity_at' | 'next_activity_time'>, string>
> {
  readonly status: Lead['status'];
  readonly source: Lead['source'];
  /** Id of the sequence that it begins; empty for none. */
  readonly cadence_id: string;
  /** The day of the sequence on which it begins, from 1. */
  readonly cadence_day: number;
}

export interface NewLeadActivity {
  readonly type: Exclude<LeadActivity['type'], 'status_change'>;
  readonly body: string;
  readonly outcome?: LeadOutcome | '';
  /** "YYYY-MM-DD"; now when absent. */
  readonly occurred_at?: string;
  readonly replied?: boolean;
  /** What the lead sent. */
  readonly direction?: 'in';
  /** False: it settles no step of the lead's sequence. */
  readonly advance_cadence?: false;
}

const stored = { lead };

/** All who are still on their way to becoming clients. */
export function listLeads(signal?: AbortSignal) {
  return api.expecting({ leads: list(lead) }).get('crm/leads', {}, signal);
}

export function getLead(id: Lead['id'], signal?: AbortSignal) {
  return api
    .expecting({
      lead,
      activities: list(leadActivity),
      creative: maybe(leadCreative),
      email_suppressed: maybe(neededFlag),
    })
    .get(apiPath`crm/leads/${id}`, {}, signal);
}

/** A failure with a `lead` has stored it all the same; what failed is its sequence. */
export function createLead(created: NewLead): Promise<ServiceResult<{ lead: Lead }, { lead: Lead }>> {
  return api.expecting(stored).post('crm/leads', created, jsonBody);
}

export function updateLead(id: Lead['id'], changes: LeadChanges) {
  return api.expecting(stored).put(apiPath`crm/leads/${id}`, changes, jsonBody);
}

/** Takes a lead off the list; `restoreLead` brings it back. */
export function deleteLead(id: Lead['id']) {
  return api.delete(apiPath`crm/leads/${id}`);
}

export function logLeadActivity(id: Lead['id'], activity: NewLeadActivity) {
  return api.post(apiPath`crm/leads/${id}/activities`, activity, jsonBody);
}

/** Makes a client of a lead, which keeps its history and is linked to the client. */
export function convertLead(id: Lead['id']) {
  return api.post(apiPath`crm/leads/${id}/convert`, {}, jsonBody);
}

/** Puts a lead on the first day of a sequence. */
export function startLeadCadence(id: Lead['id'], cadenceId: Cadence['id']) {
  return api.expecting(stored).post(apiPath`crm/leads/${id}/cadence`, { cadence_id: cadenceId }, jsonBody);
}

export function stopLeadCadence(id: Lead['id']) {
  return api.expecting(stored).delete(apiPath`crm/leads/${id}/cadence`);
}

/** Moves a lead to another day of its sequence, from 1. */
export function setLeadCadenceDay(id: Lead['id'], day: number) {
  return api.put(apiPath`crm/leads/${id}/cadence-day`, { day }, jsonBody);
}

export function listRemovedLeads(signal?: AbortSignal) {
  return api.expecting({ leads: list(removedLead) }).get('crm/leads/removed', {}, signal);
}

export function restoreLead(id: Lead['id']) {
  return api.post(apiPath`crm/leads/${id}/restore`, {}, jsonBody);
}
