import { type DayTone } from '#core/crm/nextActivity.ts';
import { nextPlan } from '#core/crm/nextPlan.ts';
import type { Lead } from '#core/records/lead.ts';

interface PlanLine {
  readonly text: string;
  /** "clear": there is nothing left to do. */
  readonly tone: DayTone | 'clear';
}

/** What a follow-up says besides the steps that are due. On a sequence that is only a meeting today. */
export function planLine(lead: Lead, hasSteps: boolean): PlanLine | undefined {
  const plan = nextPlan(lead);
  if (plan && (!lead.cadence_id || plan.tone === 'today')) {
    return { text: [plan.what, plan.when].filter(Boolean).join(' · '), tone: plan.tone };
  }
  if (hasSteps) return undefined;
  if (lead.cadence_id) return { text: 'Nothing left today.', tone: 'clear' };
  return lead.converted_client_id
    ? { text: 'A client by now.', tone: 'clear' }
    : { text: 'No next action.', tone: 'today' };
}
