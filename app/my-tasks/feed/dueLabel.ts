import { daysUntil, readDay } from '#core/lib/time.ts';
import type { Task } from '#core/records/task.ts';

const WORDS: Readonly<Record<number, string>> = { [-1]: 'Yesterday', 0: 'Today', 1: 'Tomorrow' };

/** When a task is due, as short as it can be said: "Today", "3d", "-3d" for three days ago, "Nov 12". None without a date. */
export function dueLabel(due: Task['due_date']): { readonly text: string; readonly isLate: boolean } | undefined {
  const days = daysUntil(due);
  if (days === undefined) return undefined;
  const text = WORDS[days] ?? (days < 7 ? `${days}d` : readDay(due)!.format('MMM D'));
  return { text, isLate: days < 0 };
}
