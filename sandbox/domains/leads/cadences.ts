/*
 * Serves the owners' routes for follow-up sequences and their steps. A sequence starts without
 * steps and without automatic sending; its steps are then replaced as a whole list, or a single
 * step's body is rewritten by step id. Both of these end in changeSteps, which refuses a newly
 * unwritten e-mail in a sequence that sends by itself. Switching automatic sending on makes its
 * own check of all steps. Step ids matter beyond the sequence, because the activities of leads
 * refer to them.
 */
import { blankMailText, isBlankMail } from '#core/lib/leads/blankMails.ts';
import type { CadenceStep } from '#core/records/lead.ts';
import { type Call, found, invalid, type Routes } from '../../call.ts';
import { change, nextId } from '../../rows.ts';
import { isYes, line, oneOf, orNone, readFields, required, text } from '../../sentFields.ts';
import { findCadence } from './followUps.ts';
import type { CadenceRow } from './leadRecords.ts';
import { companyLeads } from './leads.ts';
import { stopSequence } from './leadSequence.ts';

/** The company's follow-up sequences. */
export const cadences: Routes = {
  'GET crm/cadences': {
    for: 'owners',
    answer: (call) => ({ cadences: companyCadences(call).map(cadenceRecord) }),
  },

  'POST crm/cadences': {
    for: 'owners',
    needs: ['name'],
    answer(call) {
      // The row is built before it is pushed, so the company's first sequence still finds none
      // there and becomes the default.
      const cadence: CadenceRow = {
        id: nextId(call.records.cadences),
        company_id: call.me.company_id,
        name: line(call.sent.name)!,
        is_default: companyCadences(call).length === 0,
        sends_automatically: false,
        steps: [],
      };
      call.records.cadences.push(cadence);
      return { cadence: cadenceRecord(cadence) };
    },
  },

  'PUT crm/cadences/<id>': {
    for: 'owners',
    answer(call) {
      const cadence = findCadence(call, call.path.id);
      const fields = readFields(
        { name: (value: unknown) => required(line(value)), sends_automatically: isYes },
        call.sent,
      );
      // Checked only when sending goes from off to on. A sequence that sends already can be
      // renamed although one of its mails is unwritten. The throw comes before the change, so a
      // refused request saves nothing.
      const blank = fields.sends_automatically && !cadence.sends_automatically && cadence.steps.find(isBlankMail);
      if (blank) throw invalid({ sends_automatically: [blankMailText(blank)] });
      change(call.records.cadences, cadence, fields);
      return {};
    },
  },

  'DELETE crm/cadences/<id>': {
    for: 'owners',
    answer(call) {
      const cadence = findCadence(call, call.path.id);
      // The list is complete before the first lead is stopped, so changes to lead rows can neither
      // skip a follower nor alter the number returned.
      const followers = companyLeads(call).filter(({ cadence_id }) => cadence_id === cadence.id);
      followers.forEach((lead) => stopSequence(lead, call));
      call.records.cadences = call.records.cadences.filter((row) => row !== cadence);
      return { detached: followers.length };
    },
  },

  // All steps, in their order. Those that are left out are gone.
  'PUT crm/cadences/<id>/steps': {
    for: 'owners',
    answer(call) {
      const { records, sent } = call;
      const cadence = findCadence(call, call.path.id);
      if (!Array.isArray(sent.steps)) throw invalid({ steps: ['The steps are missing.'] });
      let next = nextStepId(call);
      // Ids in other sequences, of all companies, count as taken from the start; this sequence's
      // own do not, so its steps can keep theirs.
      const taken = new Set(
        records.cadences.flatMap(({ id, steps }) => (id === cadence.id ? [] : steps.map((row) => row.id))),
      );
      const steps = (sent.steps as readonly Call['sent'][]).map((step, at): CadenceStep => {
        // With 12 as the highest id in use and 5 belonging to this sequence, sent ids of 5, 5 and
        // none become 5, 13 and 14.
        const id = Number(step?.id);
        const isKnown = Number.isInteger(id) && id > 0 && !taken.has(id);
        const kept = isKnown ? id : next++;
        taken.add(kept);
        // The order of the spreads counts: fields that were read replace the blank defaults, and
        // the first step ends up as no fallback whatever was sent.
        return { id: kept, ...BLANK_STEP, ...readFields(STEP, step ?? {}), ...(at === 0 && { is_fallback: false }) };
      });
      changeSteps(cadence, steps, call);
      return {};
    },
  },

  'PUT crm/cadences/steps/<stepId>': {
    for: 'owners',
    answer(call) {
      const { path, sent } = call;
      // Step ids are looked up across the company's sequences, since the path names no sequence; a
      // step of another company is answered as not found.
      const isAsked = ({ id }: CadenceStep) => id === Number(path.stepId);
      const cadence = found(
        companyCadences(call).find(({ steps }) => steps.some(isAsked)),
        'Step',
      );
      changeSteps(
        cadence,
        cadence.steps.map((step) => (isAsked(step) ? { ...step, body: text(sent.body) } : step)),
        call,
      );
      return {};
    },
  },
};

const companyCadences = ({ records, me }: Call) => records.cadences.filter((row) => row.company_id === me.company_id);

/** An unwritten e-mail that stands there already keeps nobody from other changes. */
function changeSteps(cadence: CadenceRow, steps: readonly CadenceStep[], { records }: Call): void {
  // Compared by step id, which is why kept ids matter: if step 4 was blank before and still is,
  // saving works, but if step 7 becomes blank now, the whole change is refused.
  const before = cadence.steps.filter(isBlankMail).map(({ id }) => id);
  const blank = cadence.sends_automatically && steps.find((step) => isBlankMail(step) && !before.includes(step.id));
  if (blank) throw invalid({ steps: [blankMailText(blank)] });
  change(records.cadences, cadence, { steps });
}

const cadenceRecord = ({ company_id: _company, ...cadence }: CadenceRow) => cadence;

/** An id that no step has or had: the history of leads names them. */
const nextStepId = ({ records }: Call) =>
  1 +
  Math.max(
    0,
    ...records.cadences.flatMap(({ steps }) => steps.map(({ id }) => id)),
    ...records.leadActivities.map(({ step_id }) => step_id ?? 0),
  );

const BLANK_STEP = {
  day_offset: 0,
  time_of_day: 'morning',
  channel: 'call',
  label: '',
  subject: null,
  body: null,
  voicemail_body: null,
  requires_reply: false,
  is_fallback: false,
} as const;

const STEP = {
  // "2.9" becomes 2, while -3 and "abc" both become 0.
  day_offset: (value: unknown) => Math.max(0, Math.trunc(Number(value)) || 0),
  time_of_day: oneOf('morning', 'afternoon', 'evening'),
  channel: oneOf('call', 'sms', 'whatsapp', 'email'),
  label: (value: unknown) => text(value) ?? '',
  subject: orNone(text),
  body: orNone(text),
  voicemail_body: orNone(text),
  requires_reply: isYes,
  is_fallback: isYes,
};
