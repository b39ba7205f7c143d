/*
 * Lists, creates, edits, removes and restores leads. What is sent passes through the readers in
 * FIELDS, and changed rows come back from each helper and are handed to the next, so a later step
 * must use the row returned by the one before it. A lead leaves the list in two ways, by deletion
 * or by a status that takes it off; both set `removed_at` and stop its sequence. Stage changes go
 * through changeStatus, which keeps the history, the sequence and the removal date in step.
 */
import type { LeadStatus } from '#core/records/lead.ts';
import { type Call, invalid, Refusal, type Routes } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import { nextId } from '../../rows.ts';
import { day, isEmpty, isYes, line, oneOf, orNone, readFields, text, Unreadable } from '../../sentFields.ts';
import { blankLead } from './blankLead.ts';
import { isSuppressed, withoutWarning } from './contactWarning.ts';
import type { LeadRow } from './leadRecords.ts';
import { changeLead, companyLeads, findLead, isRemoved, leadRecord, noteActivity } from './leads.ts';
import { startSequence, stopSequence } from './leadSequence.ts';

export const leadChanges: Routes = {
  'GET crm/leads': {
    for: 'owners',
    answer: (call) => ({
      leads: companyLeads(call)
        .filter(({ removed_at }) => !removed_at)
        .map((row) => leadRecord(row, call)),
    }),
  },

  'GET crm/leads/removed': {
    for: 'owners',
    // Sorts the newest removal first by comparing the times as text. A lead deleted while still
    // "connected" is given the reason "deleted"; one that is "unqualified" gives its status as the
    // reason.
    answer: (call) => ({
      leads: companyLeads(call)
        .filter(({ removed_at }) => removed_at)
        .sort((one, other) => other.removed_at!.localeCompare(one.removed_at!))
        .map((row) => ({
          id: row.id,
          name: row.name,
          company_name: row.company_name,
          removed_reason: isRemoved(row) ? row.status : 'deleted',
          removed_at: row.removed_at,
          can_restore: row.status !== 'do_not_contact',
        })),
    }),
  },

  'GET crm/leads/<id>': {
    for: 'owners',
    answer(call) {
      const { records, path } = call;
      const row = findLead(call, path.id);
      const activities = records.leadActivities.filter(({ lead_id }) => lead_id === row.id);
      // Ads are tied to leads by name within one company, not by id. A lead whose ad has no saved
      // record gets null.
      const creative = records.creatives.find(
        ({ company_id, name }) => company_id === row.company_id && name === row.ad_creative,
      );
      return {
        lead: leadRecord(row, call),
        activities: activities.map(({ id, type, occurred_at, outcome, body, direction }) => {
          return { id, type, occurred_at, outcome, body, direction };
        }),
        creative: creative ? { headline: creative.headline, image_url: creative.image_url } : null,
        email_suppressed: isSuppressed(row, records),
      };
    },
  },

  'POST crm/leads': {
    for: 'owners',
    names: ['name', 'company_name'],
    answer(call) {
      const { records, sent } = call;
      // The two sequence fields are split off because they say where to start and are not stored
      // as sent.
      const { cadence_id, cadence_day, ...fields } = readFields({ ...FIELDS, ...BEGINNING }, sent);
      if (!fields.name && !fields.company_name) throw invalid({ name: ['Give the lead a name or a company.'] });
      // The lead is saved before its sequence is looked up. That is why the refusal below carries
      // the lead: sending the whole form again would create a second one.
      const row = addLead(fields, call);
      if (!cadence_id) return { lead: leadRecord(row, call) };
      const cadence = records.cadences.find(({ id, company_id }) => id === cadence_id && company_id === row.company_id);
      if (!cadence) {
        throw new Refusal(422, 'The lead is saved, but its sequence is gone. Choose another one.', {
          lead: leadRecord(row, call),
        });
      }
      return { lead: leadRecord(startSequence(row, cadence, cadence_day ?? 1, call), call) };
    },
  },

  'PUT crm/leads/<id>': {
    for: 'owners',
    names: ['name', 'company_name'],
    answer(call) {
      const row = findLead(call, call.path.id);
      // The status is held back from the plain change so that changeStatus still finds the old one
      // on the row and can note both.
      const { status, ...fields } = readFields(FIELDS, call.sent);
      const changed = changeLead(row, fields, call);
      // Sending the status that the lead already has does nothing more, so saving a form unchanged
      // adds no entry to the history.
      const staged = status && status !== row.status ? changeStatus(changed, status, call) : changed;
      // A removed lead keeps its warning for whoever takes it up again.
      const isDismissed = isYes(call.sent.dismiss_contact_warning) && !isRemoved(staged);
      return {
        lead: leadRecord(isDismissed ? changeLead(staged, withoutWarning(staged, call.records), call) : staged, call),
      };
    },
  },

  'DELETE crm/leads/<id>': {
    for: 'owners',
    answer(call) {
      const row = stopSequence(findLead(call, call.path.id), call);
      // Deleting a lead twice keeps the time of the first removal.
      if (!row.removed_at) changeLead(row, { removed_at: serverTime(call.clock.now()) }, call);
      return {};
    },
  },

  'POST crm/leads/<id>/restore': {
    for: 'owners',
    answer(call) {
      const row = findLead(call, call.path.id);
      if (row.status === 'do_not_contact') throw new Refusal(422, 'They asked not to be contacted.');
      // An unqualified lead comes back as "lead", since its old status would still count as
      // removed. A lead deleted while "connected" keeps that status and merely loses its removal
      // date below.
      const back = row.status === 'unqualified' ? changeStatus(row, 'lead', call) : row;
      changeLead(back, { removed_at: null }, call);
      return {};
    },
  },
};

/**
 * Given fields are laid over a blank lead, so they may replace any default. The row is added at
 * once and returned for further steps. Beyond the records and the clock it needs just a company
 * id, which is what lets a public form use it.
 */
export function addLead(fields: Partial<LeadRow>, { records, me, clock }: NewcomersCall): LeadRow {
  const row = { ...blankLead(nextId(records.leads), me.company_id, serverTime(clock.now())), ...fields };
  records.leads.push(row);
  return row;
}

/** A form on a website brings leads without anybody being signed in. */
type NewcomersCall = Pick<Call, 'records' | 'clock'> & { readonly me: Pick<Call['me'], 'company_id'> };

const STAGE_NAMES: Readonly<Record<LeadStatus, string>> = {
  prospect: 'Prospect',
  lead: 'Lead',
  connected: 'Connected',
  qualified: 'Qualified',
  unqualified: 'Not a good fit',
  do_not_contact: 'Asked not to be contacted',
};

/** Moves a lead to another stage, or off the list. Nobody follows up on those who are off it. */
function changeStatus(row: LeadRow, status: LeadStatus, call: Call): LeadRow {
  // The note is written first, while `row` still holds the old status: from "lead" to "connected"
  // it reads "Lead → Connected".
  noteActivity(row, { type: 'status_change', body: `${STAGE_NAMES[row.status]} → ${STAGE_NAMES[status]}` }, call);
  const stays = !isRemoved({ status });
  const current = stays ? row : stopSequence(row, call);
  // Continues from the row that stopSequence returned, so that the status is laid over the stopped
  // sequence. Moving back to a stage on the list clears the removal date.
  return changeLead(current, { status, removed_at: stays ? null : serverTime(call.clock.now()) }, call);
}

/** Yes, no, or nobody has found out. */
const finding = (value: unknown) => (value === null || value === '' ? null : isYes(value));

function clockTime(value: unknown): string | null {
  if (isEmpty(value)) return null;
  // Needs two digits for the hour: "09:30" passes, while "9:30" and "24:00" are refused.
  if (!/^([01]\d|2[0-3]):[0-5]\d$/.test(String(value))) throw new Unreadable('That is no time of day.');
  return String(value);
}

/** What people change of a lead. */
const FIELDS = {
  name: line,
  company_name: line,
  email: line,
  phone: line,
  phone_type: orNone(oneOf('cell', 'work', 'office')),
  phone_confirmed_mobile: finding,
  phone_reachable: finding,
  has_whatsapp: finding,
  website: line,
  city: line,
  timezone: line,
  source: oneOf('form', 'list', 'referral', 'manual'),
  source_detail: line,
  ad_set: line,
  ad_creative: line,
  notes: text,
  next_activity: line,
  next_activity_at: day,
  next_activity_time: clockTime,
  status: oneOf('prospect', 'lead', 'connected', 'qualified', 'unqualified', 'do_not_contact'),
} satisfies { [Field in keyof LeadRow]?: (value: unknown) => LeadRow[Field] };

/** Where a new lead begins on a sequence. */
const BEGINNING = {
  // An empty choice means no sequence. Text that is no number becomes NaN, which equals no id, so
  // the lead is saved and the sequence is reported as gone.
  cadence_id: (value: unknown) => (isEmpty(value) ? null : Number(value)),
  cadence_day: readSequenceDay,
};

/**
 * Accepts text as well as numbers: "8" gives 8. An empty value turns into 0 and is refused like
 * 366 or 2.5.
 */
export function readSequenceDay(value: unknown): number {
  const number = Number(value);
  if (!(Number.isInteger(number) && number >= 1 && number <= 365)) throw new Unreadable('Choose a day from 1 to 365.');
  return number;
}
