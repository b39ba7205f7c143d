import { daysUntil, readInstant } from '../lib/time.ts';
import type { Lead } from '../records/lead.ts';

type Promised = Pick<Lead, 'cadence_id' | 'next_activity_at'>;
type Booked = Pick<Lead, 'appointment_at' | 'appointment_cancelled_at'>;

/** Whether somebody has set by hand when the lead hears from us next. On a sequence, that follows from its steps. */
const hasManualNextActivity = ({ cadence_id, next_activity_at }: Promised): boolean =>
  !cadence_id && Boolean(next_activity_at);

export type DayTone = 'late' | 'today' | 'quiet';

/** How the day of a plan is drawn: red once it has passed, amber on it, quiet before it and without one. */
export function toneOfDay(day: string | null | undefined): DayTone {
  const days = daysUntil(day) ?? 1;
  if (days > 0) return 'quiet';
  return days < 0 ? 'late' : 'today';
}

/** How a next activity is drawn. On a sequence it is quiet. */
export const nextActivityTone = (lead: Promised): DayTone =>
  hasManualNextActivity(lead) ? toneOfDay(lead.next_activity_at) : 'quiet';

/** Whether the lead waits for something that was promised for today or earlier. */
export const needsFollowUp = (lead: Promised): boolean => nextActivityTone(lead) !== 'quiet';

/** When the lead is met, unless that was cancelled. */
export const appointmentOf = ({ appointment_at, appointment_cancelled_at }: Booked) =>
  appointment_cancelled_at ? undefined : readInstant(appointment_at);
