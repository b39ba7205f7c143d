import { formatAtClock } from '#core/crm/formatClock.ts';
import { capitalize } from '#core/lib/names.ts';
import { readDay } from '#core/lib/time.ts';
import type { CadenceStep, DueStep, Lead } from '#core/records/lead.ts';

type Promised = Pick<Lead, 'next_activity' | 'next_activity_at' | 'next_activity_time'>;

/**
 * What somebody has promised a lead: "Show two school sites · Nov 13 at 2:30pm". None where it only repeats a step of the
 * lead's sequence, or the one that comes next.
 */
export function promiseOf(
  { next_activity, next_activity_at, next_activity_time }: Promised,
  steps: readonly Pick<CadenceStep, 'label' | 'channel'>[],
  next: Pick<DueStep, 'label'> | undefined,
): string | undefined {
  if (!next_activity && !next_activity_at) return undefined;
  const what = next_activity?.trim();
  const known = [...steps.flatMap(({ label, channel }) => [label.trim(), capitalize(channel)]), next?.label.trim()];
  if (what && known.includes(what)) return undefined;
  const day = readDay(next_activity_at)?.format('MMM D');
  return [what || 'Follow up', day && day + formatAtClock(next_activity_time)].filter(Boolean).join(' · ');
}
