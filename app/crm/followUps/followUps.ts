import { leadPriority } from '#core/crm/leadPriority.ts';
import { groupBy } from '#core/lib/groupBy.ts';
import type { DueStep, Lead } from '#core/records/lead.ts';

/** What is to be done for one lead. */
export interface FollowUp {
  readonly id: Lead['id'];
  /** None when only its steps are known. */
  readonly lead: Lead | undefined;
  /** The next one first. */
  readonly steps: readonly DueStep[];
}

const NONE: readonly DueStep[] = [];

/** One for each lead, in the order of the list, and after them those whose lead is missing there. */
export function gatherFollowUps(leads: readonly Lead[], due: readonly DueStep[]): readonly FollowUp[] {
  const stepsOf = groupBy(due, ({ lead_id }) => lead_id);
  const listed = new Set(leads.map(({ id }) => id));
  return [
    ...leads.map((lead) => ({ id: lead.id, lead, steps: stepsOf.get(lead.id) ?? NONE })),
    ...[...stepsOf].flatMap(([id, steps]) => (listed.has(id) ? [] : { id, lead: undefined, steps })),
  ];
}

/** Whom to call first comes first, as the clocks of the leads stand now. */
export function sortFollowUps(followUps: readonly FollowUp[]): readonly FollowUp[] {
  return followUps
    .map((followUp) => ({ followUp, priority: leadPriority(followUp.lead, followUp.steps.length > 0) }))
    .toSorted((one, other) => one.priority - other.priority || other.followUp.steps.length - one.followUp.steps.length)
    .map(({ followUp }) => followUp);
}
