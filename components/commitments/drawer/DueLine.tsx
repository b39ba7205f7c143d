import { daysUntil, readDay } from '#core/lib/time.ts';
import { useToday } from '#ui/hooks/useToday.ts';
import { dueDistance } from './dueDistance.ts';

interface DueLineProps {
  readonly due: string | null;
  readonly isOverdue: boolean;
}

/** "Due: Nov 12 (in 2 days)"; nothing without a day. */
export function DueLine({ due, isOverdue }: DueLineProps) {
  useToday(); // the distance changes at midnight
  const days = daysUntil(due);
  if (days === undefined) return null;
  return (
    <span className={isOverdue ? 'font-medium text-danger-ink' : ''}>
      Due: {readDay(due)!.format('MMM D')} {isOverdue ? <b>(OVERDUE)</b> : `(${dueDistance(days)})`}
    </span>
  );
}
