import { daysUntil, readInstant } from '../lib/time.ts';
import type { Lead } from '../records/lead.ts';

type Promised = Pick<Lead, 'cadence_id' | 'next_activity_at'>;
type Booked = Pick<Lead, 'appointment_at' | 'appointment_cancelled_at'>;

/** Whether somebody has set by hand when the lead hears from us next. On a sequence, that follows from its steps. */
export const hasManualNextActivity = ({ cadence_id, next_activity_at }: Promised): boolean =>
  !cadence_id && Boolean(next_activity_at);

/** How a next activity is drawn: red once its day has passed, amber on it, quiet before it and on a sequence. */
export function nextActivityTone(lead: Promised): 'late' | 'today' | 'quiet' {
  const days = hasManualNextActivity(lead) ? daysUntil(lead.next_activity_at) : undefined;
  if (days === undefined || days > 0) return 'quiet';
  return days < 0 ? 'late' : 'today';
}

/** Whether the lead waits for something that was promised for today or earlier. */
export const needsFollowUp = (lead: Promised): boolean => nextActivityTone(lead) !== 'quiet';

/** When the lead is met, unless that was cancelled. */
export const appointmentOf = ({ appointment_at, appointment_cancelled_at }: Booked) =>
  appointment_cancelled_at ? undefined : readInstant(appointment_at);
