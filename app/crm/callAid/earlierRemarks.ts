import { readOccurrence } from '#core/crm/readOccurrence.ts';
import type { Dayjs } from '#core/lib/time.ts';
import type { LeadActivity } from '#core/records/lead.ts';

interface Remark {
  readonly id: LeadActivity['id'];
  /** On the viewer's calendar. */
  readonly day: Dayjs | undefined;
  readonly words: string;
}

const SPOKEN: readonly LeadActivity['type'][] = ['call', 'note', 'meeting'];
const MOST = 6;

/** What a lead has said in calls, notes and meetings, the latest first and what has no date last. */
export function earlierRemarks(activities: readonly LeadActivity[]): readonly Remark[] {
  return activities
    .filter(({ type, body }) => SPOKEN.includes(type) && body?.trim())
    .map(({ id, occurred_at, body }) => ({
      id,
      day: readOccurrence(occurred_at),
      words: body!.trim(),
    }))
    .toSorted((one, other) => (other.day?.valueOf() ?? 0) - (one.day?.valueOf() ?? 0) || other.id - one.id)
    .slice(0, MOST);
}
