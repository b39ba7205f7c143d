import { leadPriority } from '#core/crm/leadPriority.ts';
import { groupBy } from '#core/lib/groupBy.ts';
import type { DueStep, Lead } from '#core/records/lead.ts';
import { planLine } from './planLine.ts';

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

/**
 * Whom to call first comes first, as the clocks of the leads stand now. Among those who are equally urgent, these are the
 * ones to whom a promise was broken.
 */
export function sortFollowUps(followUps: readonly FollowUp[]): readonly FollowUp[] {
  return followUps
    .map((followUp) => {
      const { lead, steps } = followUp;
      const isLate = lead !== undefined && planLine(lead, steps.length > 0)?.tone === 'late';
      return { followUp, rank: [leadPriority(lead, steps.length > 0), isLate ? 0 : 1, -steps.length] as const };
    })
    .toSorted(({ rank: one }, { rank: other }) => one[0] - other[0] || one[1] - other[1] || one[2] - other[2])
    .map(({ followUp }) => followUp);
}
