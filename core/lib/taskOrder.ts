import type { Task } from '../records/task.ts';
import { daysUntil } from './time.ts';

type Ordered = Pick<Task, 'due_date'> & { readonly priority: string | null | undefined };

const URGENCY = new Map([
  ['new', 8],
  ['high', 6],
  ['urgent', 5],
  ['regular', 4],
  ['active', 3],
  ['low', 2],
  ['hold', 1],
  // Priorities of older tasks.
  ['today', 4],
  ['this week', 3],
  ['when possible', 2],
]);

export function getNumericPriority(priority: string | null | undefined): number {
  return URGENCY.get(priority ?? '') ?? 0;
}

/** The priority as a number, raised for a task that is overdue or due today or tomorrow. */
export function getPriorityOrder(task: Ordered): number {
  const priority = getNumericPriority(task.priority);
  const days = daysUntil(task.due_date);
  if (days === undefined || days > 1) return priority;
  return Math.max(priority, days < 0 ? 7 : 6 - days);
}

/** Sorts the most urgent task first, then the earliest due date, then those without one. */
export function comparePriority(a: Ordered, b: Ordered): number {
  return getPriorityOrder(b) - getPriorityOrder(a) || compareTexts(dueTime(a), dueTime(b));
}

/** The due date with its time as written, which sorts as text; "none" sorts behind every date. */
function dueTime({ due_date }: Ordered): string {
  return !due_date || due_date.startsWith('0000') ? 'none' : `${due_date} 00:00:00`.slice(0, 19);
}

function compareTexts(a: string, b: string): number {
  return a === b ? 0 : a < b ? -1 : 1;
}
