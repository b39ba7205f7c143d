import { daysUntil, now, readDay } from '#core/lib/time.ts';

interface DueText {
  readonly text: string;
  /** Only what is late or due today stands out. */
  readonly tone: 'is-danger' | 'is-warning' | '';
}

/** How far a due date is away; nothing without one. */
export function describeDueDate(due: string | null): DueText | undefined {
  const days = daysUntil(due);
  if (days === undefined) return undefined;
  if (days === 0) return { text: 'Due today', tone: 'is-warning' };
  if (days === 1) return { text: 'Due tomorrow', tone: '' };
  const span = readDay(due)!.from(now().startOf('day'), true);
  return days < 0 ? { text: `${span} past due`, tone: 'is-danger' } : { text: `Due in ${span}`, tone: '' };
}
