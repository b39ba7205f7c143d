import { daysUntil, now, readDay } from '#core/lib/time.ts';

interface DueBadge {
  readonly text: string;
  readonly tone: 'danger' | 'warning';
}

/** How far a due date is away; nothing without one. */
export function describeDueDate(due: string | null): DueBadge | undefined {
  const days = daysUntil(due);
  if (days === undefined) return undefined;
  if (days === 0) return { text: 'Due today', tone: 'warning' };
  if (days === 1) return { text: 'Due tomorrow', tone: 'danger' };
  const span = readDay(due)!.from(now().startOf('day'), true);
  return { text: days < 0 ? `${span} past due` : `Due in ${span}`, tone: 'danger' };
}
