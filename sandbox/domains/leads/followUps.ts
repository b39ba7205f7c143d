/*
 * Works out what is due for each lead from its sequence and its history, and records what came of
 * it. No list of open tasks is kept: followSequence derives the due steps anew from the
 * activities, so logging an activity is what moves a lead on. Reading the due list also sends the
 * emails that sequences send by themselves and logs them. The other routes log results, or start,
 * resume, stop and move a sequence. Replies and daily work are counted from the same activities.
 */
import { countSequenceDay } from '#core/lib/leads/sequenceDays.ts';
import type { DroppedStep, DueStep, LeadOutcome, LeadWorkDay } from '#core/records/lead.ts';
import { addDays } from '../../calendar.ts';
import { type Call, found, invalid, Refusal, type Routes } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import { change } from '../../rows.ts';
import { day, isYes, line, oneOf, readFields, text } from '../../sentFields.ts';
import { ownZone, todayOf } from '../../zones.ts';
import { readSequenceDay } from './leadChanges.ts';
import type { LeadActivityRow, LeadRow } from './leadRecords.ts';
import { companyLeads, findLead, leadRecord, noteActivity } from './leads.ts';
import {
  dayOf,
  followSequence,
  isAnswer,
  moveInSequence,
  resumeSequence,
  startSequence,
  stopSequence,
  wasStoppedToday,
} from './leadSequence.ts';

/** Days that the reply score and the chart look back. */
const PERIOD = 30;

/** What is to be done for which lead, and what came of it. */
export const followUps: Routes = {
  'GET crm/due': {
    for: 'owners',
    answer(call) {
      const [today, zone] = [todayOf(call), ownZone(call)];
      // Has to run before the loop below. Each mail sent is logged as an activity, and
      // followSequence then sees its step as done; the other way round, the answer would still
      // list steps that were mailed a moment later.
      sendDueEmails(today, zone, call);
      const leads = companyLeads(call);
      const due: DueStep[] = [];
      const dropped: DroppedStep[] = [];
      const counts = { overdue: 0, today: 0, upcoming: 0 };
      for (const lead of leads) {
        const state = followSequence(lead, today, zone, call.records);
        counts.upcoming += state.upcoming;
        // Overdue steps are counted here as well as in `overdue`. With steps due on the 10th and
        // the 12th and today the 12th, this adds 2 and the next line adds 1.
        counts.today += state.due.length;
        counts.overdue += state.due.filter(({ due_on }) => due_on < today).length;
        // The position matters because the result still to be confirmed is attached to a lead's
        // first due step alone. A lead with an open result but nothing due has no row here to
        // carry it.
        for (const [at, { step, due_on }] of state.due.entries()) {
          const { id: step_id, day_offset: _day, requires_reply: _reply, ...shown } = step;
          due.push({
            ...shown,
            step_id,
            lead_id: lead.id,
            lead_name: lead.name,
            company_name: lead.company_name,
            lead_day: countSequenceDay(lead.cadence_started_on, today) ?? 0,
            due_on,
            phone_type: lead.phone_type,
            ...(at === 0 && state.open && { confirm: openResult(state.open, lead, call) }),
          });
        }
        for (const { step, ...why } of state.dropped) {
          dropped.push({ step_id: step.id, lead_id: lead.id, label: step.label, channel: step.channel, ...why });
        }
      }
      return {
        due,
        counts,
        score: replyScore(leads, today, call),
        activity: workDays(leads, today, zone, call),
        dropped,
      };
    },
  },

  'POST crm/due/<stepId>/<outcome>': {
    for: 'owners',
    needs: ['lead_id'],
    answer(call) {
      const { records, path, sent } = call;
      const lead = findLead(call, sent.lead_id);
      // The step is looked up in the sequence that the lead is on now, so a step of a sequence it
      // has left is not found. The id arrives as text in the path and is turned into a number to
      // compare.
      const step = found(
        records.cadences.find(({ id }) => id === lead.cadence_id)?.steps.find(({ id }) => id === Number(path.stepId)),
        'Step',
      );
      // The outcome from the path is spread last and wins over one in the body. It passes through
      // the same reader as the body, so an unknown word in the path is checked too.
      const { outcome, channel, note } = readFields(LOGGED, { ...sent, outcome: path.outcome });
      // Activities up to `cadence_after` belong to an earlier run of a sequence. Without that
      // bound, a lead that starts the same sequence again would have its old results settled
      // instead of new ones logged.
      const before = records.leadActivities.find(
        (row) => row.lead_id === lead.id && row.step_id === step.id && row.id > lead.cadence_after,
      );
      if (before) {
        settle(before, outcome!, lead, call);
        return {};
      }
      noteActivity(
        lead,
        {
          type: channel ?? step.channel,
          outcome,
          body: note ?? null,
          step_id: step.id,
          is_reply: outcome === 'replied',
        },
        call,
      );
      return {};
    },
  },

  'POST crm/leads/<id>/activities': {
    for: 'owners',
    needs: ['type', 'body'],
    answer(call) {
      const { records, path, sent, clock } = call;
      const lead = findLead(call, path.id);
      const { type, body, outcome, occurred_at } = readFields(ACTIVITY, sent);
      const today = todayOf(call);
      // Days are compared as text, which works because year, month and day stand in that order.
      if (occurred_at && occurred_at > today) throw invalid({ occurred_at: ['That day is still to come.'] });
      // A message from the lead, a past day or an explicit `advance_cadence: false` leaves the
      // sequence where it is.
      const isTheirs = sent.direction === 'in';
      // Whoever has called has done the call that was due.
      const isStep = !isTheirs && (occurred_at ?? today) === today && sent.advance_cadence !== false;
      // Just the first due step can be settled this way, and below only if its channel equals the
      // type. A call logged while an email is first in line is kept without a `step_id`, so the
      // email stays due.
      const next = isStep ? followSequence(lead, today, ownZone(call), records).due[0]?.step : undefined;
      noteActivity(
        lead,
        {
          type: type!,
          body: body!,
          outcome: outcome ?? null,
          occurred_at: occurred_at ?? serverTime(clock.now()),
          direction: isTheirs ? 'in' : null,
          step_id: next?.channel === type ? next!.id : null,
          is_reply: isTheirs || isYes(sent.replied),
        },
        call,
      );
      return {};
    },
  },

  'POST crm/leads/<id>/cadence': {
    for: 'owners',
    needs: ['cadence_id'],
    answer(call) {
      const lead = findLead(call, call.path.id);
      if (lead.removed_at) throw new Refusal(422, 'Nobody follows up on a removed lead.');
      const cadence = findCadence(call, call.sent.cadence_id);
      // Choosing the sequence that was stopped earlier the same day takes it up again; on a later
      // day, or with another sequence, the lead starts at day 1.
      const isBack = lead.past_cadence_id === cadence.id && wasStoppedToday(lead, call);
      return { lead: leadRecord(isBack ? resumeSequence(lead, call) : startSequence(lead, cadence, 1, call), call) };
    },
  },

  'DELETE crm/leads/<id>/cadence': {
    for: 'owners',
    answer: (call) => ({ lead: leadRecord(stopSequence(findLead(call, call.path.id), call), call) }),
  },

  'PUT crm/leads/<id>/cadence-day': {
    for: 'owners',
    needs: ['day'],
    answer(call) {
      const lead = findLead(call, call.path.id);
      if (!lead.cadence_id) throw new Refusal(422, 'The lead is on no sequence.');
      const { day: chosen } = readFields({ day: readSequenceDay }, call.sent);
      moveInSequence(lead, findCadence(call, lead.cadence_id), chosen!, call);
      return {};
    },
  },
};

/**
 * A sequence of another company counts as not found, even if its id exists. The id may be text or
 * a number.
 */
export const findCadence = ({ records, me }: Pick<Call, 'records' | 'me'>, id: unknown) =>
  found(
    records.cadences.find((row) => row.id === Number(id) && row.company_id === me.company_id),
    'Sequence',
  );

const CHANNELS = ['call', 'sms', 'whatsapp', 'email'] as const;
const OUTCOMES = ['connected', 'voicemail', 'no_answer', 'done', 'delivered', 'read', 'replied', 'skipped'] as const;
const LOGGED = { outcome: oneOf(...OUTCOMES), channel: oneOf(...CHANNELS), note: line };
const ACTIVITY = {
  type: oneOf(...CHANNELS, 'meeting', 'note'),
  body: text,
  // An empty choice in a form means no outcome and becomes null before the list of words is
  // checked.
  outcome: (value: unknown) => (value === '' ? null : oneOf(...OUTCOMES)(value)),
  occurred_at: day,
};

/** Notes what came of a step later. An answer is something new, all else says more of what was done. */
function settle(before: LeadActivityRow, outcome: LeadOutcome, lead: LeadRow, call: Call): void {
  // Hides the imported `isAnswer`, which takes a row, within this function. If a voicemail is
  // later marked "replied", a new incoming activity is added; if "connected" is sent for a row
  // that is already "connected", nothing is added.
  const isAnswer = (outcome === 'replied' || outcome === 'connected') && outcome !== before.outcome;
  const sees = outcome === 'read' ? { outcome } : {};
  // Only "read" replaces the stored outcome. For an answer the first outcome stays, so the history
  // shows both what was done and what came back.
  change(call.records.leadActivities, before, { ...sees, is_settled: true });
  if (isAnswer) noteActivity(lead, { type: before.type, outcome, direction: 'in', is_reply: true }, call);
}

function openResult({ step_id, type, occurred_at }: LeadActivityRow, { cadence_id }: LeadRow, { records }: Call) {
  const step = records.cadences.find(({ id }) => id === cadence_id)?.steps.find(({ id }) => id === step_id);
  return { step_id: step_id!, channel: type as DueStep['channel'], label: step?.label ?? '', occurred_at };
}

function replyScore(leads: readonly LeadRow[], today: string, { records }: Call) {
  // Today is one of the 30 days, so the first is 29 days back. A lead that was never on a sequence
  // yields an empty string, which sorts before any date and drops out.
  const since = addDays(today, 1 - PERIOD);
  const started = leads.filter((lead) => (lead.cadence_started_on ?? lead.past_cadence_started_on ?? '') >= since);
  const replied = started.filter((lead) =>
    records.leadActivities.some(
      ({ lead_id, id, is_reply }) => lead_id === lead.id && is_reply && id > lead.cadence_after,
    ),
  );
  return { contacted: started.length, replied: replied.length, days: PERIOD };
}

/** How many things were done each day, today last. What came in by itself was not done. */
function workDays(leads: readonly LeadRow[], today: string, zone: string, { records }: Call): LeadWorkDay[] {
  const ours = new Set(leads.map(({ id }) => id));
  // Runs from 29 days ago at index 0 to today at index 29. The map made from it keeps this order
  // and has a zero row for days on which nothing happened.
  const days = Array.from({ length: PERIOD }, (_, at) => addDays(today, at + 1 - PERIOD));
  const counts = new Map(days.map((date) => [date, { date, done: 0, connected: 0, skipped: 0 }]));
  for (const row of records.leadActivities) {
    if (!ours.has(row.lead_id) || row.type === 'status_change' || !row.occurred_at) continue;
    if (row.type === 'note' && row.direction === 'in') continue;
    // An activity older than the period, or dated after today, finds no entry and is passed over.
    const count = counts.get(dayOf(row, zone)!);
    if (count) count[kindOf(row)]++;
  }
  return [...counts.values()];
}

function kindOf(row: LeadActivityRow) {
  if (row.outcome === 'skipped') return 'skipped';
  return isAnswer(row) ? 'connected' : 'done';
}

/** Mails what sequences send by themselves: one message a day to each lead. */
function sendDueEmails(today: string, zone: string, call: Call): void {
  const { records, mail } = call;
  for (const lead of companyLeads(call)) {
    const [next] = followSequence(lead, today, zone, records).emails;
    // Any email logged for the lead today holds back the next one, whether a person or a sequence
    // wrote it. As the row added below is itself such an email, loading the due list again does
    // not send twice. It is added after the mail is handed over, so an error thrown there leaves
    // the step open.
    const wasWritten = () =>
      records.leadActivities.some(
        (row) => row.lead_id === lead.id && row.type === 'email' && dayOf(row, zone) === today,
      );
    if (!next || wasWritten()) continue;
    mail(next.mail);
    const { id: step_id, label: body } = next.step;
    noteActivity(lead, { type: 'email', outcome: 'done', body, step_id, is_settled: true }, call);
  }
}
