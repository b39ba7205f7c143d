/*
 * Turns the time of a task's last status change into a count of days and the texts that show it.
 * Calendar days are counted, not spans of 24 hours, so the number grows at the viewer's midnight.
 */
import type { Task } from '../records/task.ts';
import { daysUntil, readInstant } from './time.ts';

export interface TimeInStage {
  readonly days: number;
  /** "3d" */
  readonly label: string;
  /** "today", "1 day", "3 days" */
  readonly human: string;
  readonly tooltip: string;
  readonly isStale: boolean;
}

/** How long a task has had its status, in the viewer's calendar days. */
export function getTimeInStage(
  task: Partial<Pick<Task, 'changed_status_at' | 'created_at'>> | null | undefined,
  { staleDays = 7 }: { readonly staleDays?: number } = {},
): TimeInStage | undefined {
  // An empty text also falls back to the creation time, which `??` would not do.
  const since = readInstant(task?.changed_status_at || task?.created_at);
  if (!since) return undefined;
  // Days until a past date are negative, hence the sign: -3 becomes 3. A future date would give
  // less than 0 and is held at 0.
  const days = Math.max(0, -(daysUntil(since.format('YYYY-MM-DD')) ?? 0));
  const human = days === 0 ? 'today' : days === 1 ? '1 day' : `${days} days`;
  const date = since.format('MMM D, YYYY');
  return {
    days,
    label: `${days}d`,
    human,
    tooltip: days === 0 ? `In this stage since today (${date})` : `In this stage for ${human} (since ${date})`,
    isStale: days > staleDays,
  };
}
