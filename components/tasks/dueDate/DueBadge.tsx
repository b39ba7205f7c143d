import { CalendarDays } from 'lucide-react';
import type { Task } from '#core/records/task.ts';
import { describeDueDate } from './describeDueDate.ts';

/** How far a task's due date is away; nothing without one. */
export function DueBadge({ due }: { readonly due: Task['due_date'] }) {
  const badge = describeDueDate(due);
  if (!badge) return null;
  return (
    <span className={`tlm-badge badge-plain ${badge.tone}`}>
      <CalendarDays className="tlm-i tlm-i-12" />
      {badge.text}
    </span>
  );
}
