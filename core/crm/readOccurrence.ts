import { type Dayjs, readDay, readInstant } from '../lib/time.ts';
import type { LeadActivity } from '../records/lead.ts';

/** Whether the time of an activity is known, and not only its day. */
export const hasTime = (written: LeadActivity['occurred_at']): written is string => (written?.length ?? 0) > 10;

/** When something happened with a lead: an instant has its day on the viewer's clock; a day is that day everywhere. */
export const readOccurrence = (written: LeadActivity['occurred_at']): Dayjs | undefined =>
  hasTime(written) ? readInstant(written) : readDay(written);
