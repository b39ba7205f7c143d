import { hasTime, readOccurrence } from '#core/crm/readOccurrence.ts';
import { groupBy } from '#core/lib/groupBy.ts';
import { countSequenceDay } from '#core/lib/leads/sequenceDays.ts';
import type { Lead, LeadActivity } from '#core/records/lead.ts';

export interface HistoryDay {
  /** "YYYY-MM-DD" on the viewer's calendar, or `UNDATED`. */
  readonly id: string;
  /** Of the lead's sequence, from 1. */
  readonly sequenceDay: number | undefined;
  readonly entries: readonly DatedActivity[];
  /** Where it stands among the days of a sequence that was stopped. */
  readonly inPast?: { readonly isFirst: boolean; readonly isLast: boolean };
}

export interface DatedActivity {
  readonly activity: LeadActivity;
  /** "9:30am"; empty where only the day is known. */
  readonly time: string;
}

export type Sequenced = Pick<
  Lead,
  'cadence_started_on' | 'past_cadence_started_on' | 'cadence_ended_on' | 'sequence_last_day' | 'past_sequence_last_day'
>;

/** The day of what has no date, after all others. */
const UNDATED = 'undated';

/** On which day the lead's last sequence was stopped; none while it is on one. */
export const stoppedOn = (lead: Sequenced) => (lead.cadence_started_on ? null : lead.cadence_ended_on);

/** The last day of the sequence by which the history counts. */
export const lastDayOf = (lead: Sequenced) =>
  lead.cadence_started_on ? lead.sequence_last_day : lead.past_sequence_last_day;

/** What happened with a lead, by day and the oldest first. Where anything did, today is among the days. */
export function groupHistory(
  activities: readonly LeadActivity[],
  lead: Sequenced,
  today: string,
): readonly HistoryDay[] {
  const placed = activities.map((activity) => ({ activity, ...placeOf(activity) }));
  placed.sort((one, other) => one.at - other.at || one.activity.id - other.activity.id);
  const groups = groupBy(placed, ({ day }) => day);

  const start = lead.cadence_started_on ?? lead.past_cadence_started_on;
  const end = stoppedOn(lead);
  const ids = [...new Set(groups.size > 0 ? [...groups.keys(), today] : [])].sort();
  const isPast = (id: string | undefined) => Boolean(start && end && id && id >= start && id <= end);
  return ids.map((id, index) => ({
    id,
    sequenceDay: countSequenceDay(start, id),
    entries: groups.get(id) ?? [],
    ...(isPast(id) && { inPast: { isFirst: !isPast(ids[index - 1]), isLast: !isPast(ids[index + 1]) } }),
  }));
}

/** Without a time, it comes before all others of its day. */
function placeOf({ occurred_at: written }: LeadActivity) {
  const instant = hasTime(written) ? readOccurrence(written) : undefined;
  if (instant) return { day: instant.format('YYYY-MM-DD'), at: instant.valueOf(), time: instant.format('h:mma') };
  return { day: written?.slice(0, 10) || UNDATED, at: 0, time: '' };
}
