import type { Task } from '../records/task.ts';
import { getNumericPriority, getPriorityOrder } from './taskOrder.ts';
import { daysUntil } from './time.ts';

/** By the number of a priority as a due date raises it. */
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

/** The style of the mark that tells at once how urgent a task is. */
export function getPriorityMark(task: Pick<Task, 'priority' | 'due_date'>) {
  const isDueToday = daysUntil(task.due_date) === 0;
  if (isDueToday && getNumericPriority(task.priority) < 6) return 'priority-mark-due-today';
  return MARKS[getPriorityOrder(task)]!;
}
