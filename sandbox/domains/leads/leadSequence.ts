import { leadZone } from '#core/lib/leads/leadZone.ts';
import { countSequenceDay, dateOfSequenceDay, startOfSequence } from '#core/lib/leads/sequenceDays.ts';
import { TIMES_OF_DAY, timeOfDayAt } from '#core/lib/leads/timesOfDay.ts';
import type { CadenceStep, DroppedStep } from '#core/records/lead.ts';
import type { Call, Mail } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import type { Records } from '../../records.ts';
import { change } from '../../rows.ts';
import { clockIn, dayIn, ownZone, todayOf } from '../../zones.ts';
import { automaticMail } from './automaticMail.ts';
import { contactWarning, isSuppressed } from './contactWarning.ts';
import type { CadenceRow, LeadActivityRow, LeadRow } from './leadRecords.ts';

type Now = Pick<Call, 'records' | 'clock' | 'me'>;

/** How many parts of a day have passed for a lead. None where the day is still to come, and on weekends: they don't count. */
function countPassedParts(today: string, lead: LeadRow, call: Now): number {
  const shown = clockIn(leadZone(lead)?.zone ?? ownZone(call), serverTime(call.clock.now()));
  if (shown.slice(0, 10) < today || !countSequenceDay(today, today)) return 0;
  return timeOfDayAt(Number(shown.slice(11, 13)));
}

/** Puts a lead on a day of a sequence. What came before it there, and what its time of day has passed for, is left out. */
export function startSequence(lead: LeadRow, cadence: CadenceRow, day: number, call: Now): LeadRow {
  const today = todayOf(call);
  const passed = countPassedParts(today, lead, call);
  const isPast = ({ day_offset, time_of_day }: CadenceStep) =>
    day_offset + 1 < day || (day_offset + 1 === day && TIMES_OF_DAY.indexOf(time_of_day) < passed);
  return change(call.records.leads, lead, {
    cadence_id: cadence.id,
    cadence_started_on: startOfSequence(today, day),
    cadence_after: Math.max(0, ...call.records.leadActivities.map(({ id }) => id)),
    passed_steps: cadence.steps.filter(isPast).map(({ id }) => id),
    past_cadence_id: null,
    past_cadence_started_on: null,
    cadence_ended_on: null,
  });
}

/** Goes on with a sequence that was stopped today: where it was, and with what was done. */
export function resumeSequence(lead: LeadRow, { records }: Now): LeadRow {
  return change(records.leads, lead, {
    cadence_id: lead.past_cadence_id,
    cadence_started_on: lead.past_cadence_started_on,
    past_cadence_id: null,
    past_cadence_started_on: null,
    cadence_ended_on: null,
  });
}

export const wasStoppedToday = (lead: LeadRow, call: Now): boolean => lead.cadence_ended_on === todayOf(call);

export function stopSequence(lead: LeadRow, call: Now): LeadRow {
  const current = call.records.leads.find(({ id }) => id === lead.id)!;
  if (current.cadence_id === null) return current;
  return change(call.records.leads, current, {
    cadence_id: null,
    cadence_started_on: null,
    past_cadence_id: current.cadence_id,
    past_cadence_started_on: current.cadence_started_on,
    cadence_ended_on: todayOf(call),
  });
}

/** Moves a lead to another day. What was done stays done. */
export function moveInSequence(lead: LeadRow, cadence: CadenceRow, day: number, call: Now): LeadRow {
  return change(call.records.leads, lead, {
    cadence_started_on: startOfSequence(todayOf(call), day),
    passed_steps: cadence.steps.filter(({ day_offset }) => day_offset + 1 < day).map(({ id }) => id),
  });
}

interface PlannedStep {
  readonly step: CadenceStep;
  readonly due_on: string;
}

interface SequenceState {
  /** To be done by now, the next one first. */
  readonly due: readonly PlannedStep[];
  /** What the sequence sends by itself by now. */
  readonly emails: readonly { readonly step: CadenceStep; readonly mail: Omit<Mail, 'sent_at'> }[];
  readonly upcoming: number;
  readonly dropped: readonly (PlannedStep & Pick<DroppedStep, 'reason' | 'instead'>)[];
  /** What was sent on an earlier day, and nobody knows yet what came of it. */
  readonly open: LeadActivityRow | undefined;
}

const NOTHING: SequenceState = { due: [], emails: [], upcoming: 0, dropped: [], open: undefined };

/** What a lead's sequence and its history leave to be done by a day. */
export function followSequence(lead: LeadRow, today: string, zone: string, records: Records): SequenceState {
  const cadence = records.cadences.find(({ id }) => id === lead.cadence_id);
  if (!cadence || !lead.cadence_started_on || lead.removed_at || lead.converted_client_id) return NOTHING;
  const { steps, sends_automatically } = cadence;
  const history = records.leadActivities.filter(({ lead_id, id }) => lead_id === lead.id && id > lead.cadence_after);
  const logged = new Map(history.flatMap((row) => (row.step_id === null ? [] : [[row.step_id, row]])));
  const hasReplied = history.some(({ is_reply }) => is_reply);
  const lastLogged = steps.findLastIndex(({ id }) => logged.has(id));
  const takesNoMails = sends_automatically && isSuppressed(lead, records);
  const isMailed = sends_automatically && !contactWarning(lead, records);

  const due: PlannedStep[] = [];
  const emails: (typeof NOTHING.emails)[number][] = [];
  const dropped: (typeof NOTHING.dropped)[number][] = [];
  let upcoming = 0;
  /** Whether the step before has been tried in vain; undefined: not yet. */
  let wasMissed: boolean | undefined = false;
  for (const [at, step] of steps.entries()) {
    const missedBefore = wasMissed;
    const log = logged.get(step.id);
    if (log || lead.passed_steps.includes(step.id)) {
      wasMissed = log !== undefined && !history.some((row) => row.id >= log.id && isAnswer(row));
      continue;
    }
    const applies = (!step.is_fallback || missedBefore) && (!step.requires_reply || hasReplied);
    wasMissed = undefined;
    if (!applies) continue;
    const planned = { step, due_on: dateOfSequenceDay(lead.cadence_started_on, step.day_offset + 1) };
    const reason = whyDropped(step, lead, takesNoMails);
    if (reason) wasMissed = true;
    const mail = isMailed && step.channel === 'email' ? automaticMail(step, lead, records) : undefined;
    if (planned.due_on > today) upcoming += reason || mail ? 0 : 1;
    else if (!reason && mail) emails.push({ step, mail });
    else if (!reason) due.push(planned);
    else if (at > lastLogged) dropped.push({ ...planned, reason, instead: otherWays(step, lead) });
  }
  const open = history.findLast(({ step_id }) => step_id !== null);
  return { due, emails, upcoming, dropped, open: open && isOpen(open, today, zone) && !hasReplied ? open : undefined };
}

/** Whether somebody was reached by it. */
export const isAnswer = ({ outcome, is_reply }: LeadActivityRow): boolean => is_reply || outcome === 'connected';

/** The day of an activity for people in a zone. Some were noted with their day alone. */
export const dayOf = ({ occurred_at }: LeadActivityRow, zone: string): string | null =>
  occurred_at && occurred_at.length > 10 ? dayIn(zone, occurred_at) : occurred_at;

const isOpen = (row: LeadActivityRow, today: string, zone: string) =>
  !row.is_settled && ['done', 'delivered', 'voicemail'].includes(row.outcome ?? '') && dayOf(row, zone)! < today;

/** Why a step can't reach the lead. */
function whyDropped({ channel }: CadenceStep, lead: LeadRow, takesNoMails: boolean): string | undefined {
  if ((channel === 'call' || channel === 'sms') && lead.phone_reachable === false)
    return 'the number does not reach them';
  if (channel === 'sms' && lead.phone_confirmed_mobile === false) return 'the number takes no texts';
  if (channel === 'whatsapp' && lead.has_whatsapp === false) return 'the number is not on WhatsApp';
  if (channel === 'email' && takesNoMails) return 'they get no automatic emails';
  return undefined;
}

/** What can be done in place of a dropped step. */
function otherWays(step: CadenceStep, lead: LeadRow): string[] {
  const verbs = { call: 'call', sms: 'text', email: 'email' } as const;
  return Object.entries(verbs).flatMap(([channel, verb]) => {
    const other = { ...step, channel: channel as keyof typeof verbs };
    const hasAddress = channel === 'email' ? lead.email : lead.phone;
    return channel !== step.channel && hasAddress && !whyDropped(other, lead, false) ? [verb] : [];
  });
}
