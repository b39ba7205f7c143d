import { sameId } from '#core/lib/sameId.ts';
import { daysUntil, readDay } from '#core/lib/time.ts';
import { withoutDirectionMarks } from '#core/lib/withoutDirectionMarks.ts';
import type { DroppedStep, DueStep, Lead } from '#core/records/lead.ts';
import type { DueSteps } from '#core/services/sequences.ts';

interface StepsOfLead {
  readonly next: DueStep | undefined;
  /** Due at the same time, not in place of another. */
  readonly then: readonly DueStep[];
  readonly skipped: readonly DroppedStep[];
}

/** What is to be done for one lead. */
export function stepsOfLead(id: Lead['id'], all: Pick<DueSteps, 'due' | 'dropped'> | undefined): StepsOfLead {
  const [next, ...others] = all?.due.filter(({ lead_id }) => sameId(lead_id, id)) ?? [];
  return {
    next,
    then: others.filter(
      ({ is_fallback, due_on, time_of_day }) =>
        !is_fallback && due_on === next!.due_on && (time_of_day ?? '') === (next!.time_of_day ?? ''),
    ),
    skipped: all?.dropped?.filter(({ lead_id }) => sameId(lead_id, id)) ?? [],
  };
}

/** When a step is due, as people say it: "tomorrow", "Fri", "Nov 20". */
export function dueDay(day: string): string {
  const days = daysUntil(day) ?? -1;
  if (days === 0) return 'today';
  if (days === 1) return 'tomorrow';
  return readDay(day)?.format(days > 1 && days < 7 ? 'ddd' : 'MMM D') ?? '';
}

/** Why a step is left out, and what can be done in its place. */
export function skippedWords({ label, channel, reason, instead }: DroppedStep): string {
  const rest = instead.length > 0 ? ` You can still ${instead.join(' or ')} them.` : '';
  return `${withoutDirectionMarks(label || channel)} was skipped — ${reason}.${rest}`;
}
