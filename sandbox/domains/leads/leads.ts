/*
 * Looks up the leads of the caller's company, shapes them for answers, and writes what happens to
 * them back into the shared records. Finding goes through the company's own rows, so the id of
 * another company's lead misses like an unknown one. Changing looks the row up again by its id, as
 * the one in hand may have been replaced since.
 */
import type { Lead } from '#core/records/lead.ts';
import { type Call, found, Refusal } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import type { Records } from '../../records.ts';
import { change, nextId } from '../../rows.ts';
import { contactWarning } from './contactWarning.ts';
import type { LeadActivityRow, LeadRow } from './leadRecords.ts';
import { isAnswer, stopSequence } from './leadSequence.ts';

type OfCompany = Pick<Call, 'records'> & { readonly me: Pick<Call['me'], 'company_id'> };

/** All leads of the company, with the removed ones. */
export const companyLeads = ({ records, me }: OfCompany): readonly LeadRow[] =>
  records.leads.filter((row) => row.company_id === me.company_id);

/**
 * Number turns the text '12' into 12; what isn't a number becomes NaN, which equals no id.
 */
export const findLead = (call: OfCompany, id: unknown): LeadRow =>
  found(
    companyLeads(call).find((row) => row.id === Number(id)),
    'Lead',
  );

export const isRemoved = ({ status }: Pick<LeadRow, 'status'>): boolean =>
  status === 'unqualified' || status === 'do_not_contact';

/** A lead as answers carry it. */
export function leadRecord(row: LeadRow, { records }: Pick<Call, 'records'>): Lead {
  // What isn't named here reaches the answer through the rest, so a new internal field of the row
  // has to be added to this list.
  const {
    company_id,
    created_at: _created,
    form_id: _form,
    removed_at: _removed,
    email_suppressed: _suppressed,
    dismissed_requests: _dismissed,
    cadence_after: _after,
    passed_steps: _passed,
    ...lead
  } = row;
  // These are sorted as text further down, so the last is the latest only while all dates share
  // one format.
  const reached = records.leadActivities.flatMap((activity) =>
    activity.lead_id === row.id && isAnswer(activity) && activity.occurred_at ? [activity.occurred_at] : [],
  );
  return {
    ...lead,
    // Whoever goes on with a removed lead has to read it again.
    contact_warning: isRemoved(row) ? null : contactWarning(row, records),
    sequence_last_day: lastDayOf(row.cadence_id, records),
    past_sequence_last_day: lastDayOf(row.past_cadence_id, records),
    last_connected_at: reached.sort().at(-1) ?? null,
    my_company: records.companies.find(({ id }) => id === company_id)!.name,
  };
}

/**
 * Offsets count from 0: steps on 0, 3 and 7 end on day 8. Without steps Math.max would give
 * -Infinity, hence null.
 */
function lastDayOf(id: number | null, { cadences }: Pick<Records, 'cadences'>): number | null {
  const steps = cadences.find((row) => row.id === id)?.steps ?? [];
  return steps.length > 0 ? Math.max(...steps.map(({ day_offset }) => day_offset)) + 1 : null;
}

/** Notes what happened with a lead. */
export function noteActivity(
  lead: LeadRow,
  fields: Pick<LeadActivityRow, 'type'> & Partial<LeadActivityRow>,
  call: Pick<Call, 'records' | 'clock' | 'me'>,
): LeadActivityRow {
  const { records, clock } = call;
  // The given fields come last and win over these defaults, also over the time and the ids.
  const activity: LeadActivityRow = {
    id: nextId(records.leadActivities),
    lead_id: lead.id,
    occurred_at: serverTime(clock.now()),
    outcome: null,
    body: null,
    direction: null,
    step_id: null,
    is_reply: false,
    is_settled: false,
    ...fields,
  };
  records.leadActivities.push(activity);
  // A sequence that writes by itself ends with the first answer.
  const writes = records.cadences.find(({ id }) => id === lead.cadence_id)?.sends_automatically;
  if (activity.is_reply && writes) stopSequence(lead, call);
  return activity;
}

/** Changes a lead, unless somebody has removed it for good meanwhile. */
export function changeLead(row: LeadRow, fields: Partial<LeadRow>, { records }: Pick<Call, 'records'>): LeadRow {
  const current = records.leads.find(({ id }) => id === row.id);
  if (!current) throw new Refusal(404, 'Lead not found.');
  return change(records.leads, current, fields);
}
