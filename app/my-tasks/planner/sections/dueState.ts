import { daysUntil } from '#core/lib/time.ts';
import type { Commitment } from '#core/records/planning.ts';

/** What is to be said of the day by which something was promised; nothing while that is to come. */
export function dueState(due: Commitment['due_date']): { readonly text: string; readonly tone: string } | undefined {
  const days = daysUntil(due);
  if (days === undefined) return { text: 'Open', tone: '' };
  if (days > 0) return undefined;
  return days === 0
    ? { text: 'Due today', tone: 'badge-warning' }
    : { text: `${-days} days overdue`, tone: 'badge-danger' };
}
