import { getNumericPriority } from '#core/lib/taskOrder.ts';
import { daysUntil } from '#core/lib/time.ts';
import type { Task } from '#core/records/task.ts';

/** By `getNumericPriority`; 7 is for what is overdue. */
const MARKS = [
  'priority-mark-none',
  'priority-mark-hold',
  'priority-mark-low',
  'priority-mark-active',
  'priority-mark-regular',
  'priority-mark-urgent',
  'priority-mark-high',
  'priority-mark-due',
  'priority-mark-new',
] as const;

/** The class of the mark beside a task's title, which a near due date makes more urgent. */
export function priorityMark({ priority, due_date }: Pick<Task, 'priority' | 'due_date'>): string {
  const number = getNumericPriority(priority);
  const days = daysUntil(due_date) ?? Infinity;
  if (days === 0 && number < 6) return 'priority-mark-due-today';
  return MARKS[Math.max(number, days < 0 ? 7 : days === 1 ? 5 : 0)]!;
}
