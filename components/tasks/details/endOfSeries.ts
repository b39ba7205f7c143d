import type { Task } from '#core/records/task.ts';

type Recurring = Pick<Task, 'recurrence_active'>;

/** For the question before a task is deleted with its sub-tasks: finished, they would have brought the next ones of a series. */
export function endOfSeries(task: Recurring, parts: readonly Recurring[] = []): string {
  if (task.recurrence_active) return ", and won't come again: its series ends";
  return parts.some((part) => part.recurrence_active) ? ', and ends the series of a sub-task' : '';
}
