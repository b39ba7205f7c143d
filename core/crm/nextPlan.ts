import { daysUntil, readDay } from '../lib/time.ts';
import type { Lead } from '../records/lead.ts';
import { formatAtClock } from './formatClock.ts';
import { appointmentOf, type DayTone, toneOfDay } from './nextActivity.ts';

type Planned = Pick<
  Lead,
  | 'cadence_id'
  | 'next_activity'
  | 'next_activity_at'
  | 'next_activity_time'
  | 'appointment_at'
  | 'appointment_cancelled_at'
>;

interface NextPlan {
  readonly what: string;
  /** "Tue, Nov 10 at 2:30pm"; empty without a day. */
  readonly when: string;
  readonly tone: DayTone;
}

/** What comes next for a lead apart from its sequence: the meeting, unless something was promised for an earlier day. */
export function nextPlan(lead: Planned): NextPlan | undefined {
  const meeting = appointmentOf(lead);
  const meetingDay = meeting?.format('YYYY-MM-DD');
  const { next_activity, next_activity_at, next_activity_time } = lead;
  const isPromised = !lead.cadence_id && Boolean(next_activity || next_activity_at);
  if (meeting && !(isPromised && comesFirst(next_activity_at, meetingDay))) {
    return { what: 'Meeting', when: meeting.format('ddd, MMM D h:mma'), tone: toneOfDay(meetingDay) };
  }
  if (!isPromised) return undefined;
  const day = readDay(next_activity_at)?.format('ddd, MMM D');
  return {
    what: next_activity || 'Follow up',
    when: day ? day + formatAtClock(next_activity_time) : '',
    tone: toneOfDay(next_activity_at),
  };
}

/** Whether a promise comes before a meeting. One that has passed says nothing of what comes next. */
function comesFirst(promise: string | null, meeting: string | undefined): boolean {
  const [days, daysToMeeting] = [daysUntil(promise), daysUntil(meeting)!];
  return daysToMeeting < 0 || (days !== undefined && days < daysToMeeting);
}
