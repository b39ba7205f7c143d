import { shortDate } from '../dates.ts';

interface DueMarkProps {
  /** "YYYY-MM-DD". */
  readonly due: string | null;
  readonly isLate: boolean;
  /** Says it without colour as well. */
  readonly hasSign?: boolean;
}

export function DueMark({ due, isLate, hasSign = false }: DueMarkProps) {
  if (!due) return null;
  return (
    <span className={`plan-card-due ${isLate ? 'font-medium text-danger-ink' : ''}`}>
      {isLate && hasSign && '⚠ '}
      {shortDate(due)}
    </span>
  );
}
