import type { Lead } from '../records/lead.ts';
import { callWindow } from './leadTime.ts';
import { appointmentOf, nextActivityTone, toneOfDay } from './nextActivity.ts';
import { nextPlan } from './nextPlan.ts';

/** Who is to be called first: the lower, the sooner. */
export const DuePriority = {
  promisedToday: 0,
  reachableWithWork: 1,
  hasWork: 2,
  goingCold: 3,
  planned: 4,
  /** Nothing is known of the lead but its steps. */
  unknown: 5,
} as const;

export type DuePriority = (typeof DuePriority)[keyof typeof DuePriority];

type Promised = Parameters<typeof nextActivityTone>[0] & Parameters<typeof appointmentOf>[0];

/** Whether the lead is met today, or waits for something that was promised for today. */
export const isPromisedToday = (lead: Promised): boolean =>
  toneOfDay(appointmentOf(lead)?.format('YYYY-MM-DD')) === 'today' || nextActivityTone(lead) === 'today';

/** How urgent a lead is now; `hasWork`: steps of its sequence are due. */
export function leadPriority(lead: Lead | undefined, hasWork: boolean): DuePriority {
  if (!lead) return DuePriority.unknown;
  if (isPromisedToday(lead)) return DuePriority.promisedToday;
  if (hasWork) return callWindow(lead)?.tone === 'good' ? DuePriority.reachableWithWork : DuePriority.hasWork;
  const isInHand = lead.cadence_id || lead.converted_client_id || nextPlan(lead);
  return isInHand ? DuePriority.planned : DuePriority.goingCold;
}
