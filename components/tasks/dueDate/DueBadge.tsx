import { CalendarDays } from 'lucide-react';
import { daysUntil } from '#core/lib/time.ts';
import type { Task } from '#core/records/task.ts';
import { describeDueDate } from './describeDueDate.ts';

const TONES = { danger: 'is-danger', warning: 'is-warning' };

/** How far a task's due date is away; nothing without one. */
export function DueBadge({ due }: { readonly due: Task['due_date'] }) {
  const badge = describeDueDate(due);
  if (!badge) return null;
  const isSoon = daysUntil(due)! < 2;
  return (
    <span className={`tlm-badge badge-plain ${isSoon ? TONES[badge.tone] : ''}`}>
      <CalendarDays className="tlm-i tlm-i-12" />
      {badge.text}
    </span>
  );
}
