import { daysUntil, readDay } from '#core/lib/time.ts';

/** A due day in a word; nothing without one. */
export function dueDateChipLabel(due: string | null): { readonly text: string; readonly days: number } | undefined {
  const days = daysUntil(due);
  if (days === undefined) return undefined;
  if (days === 0) return { text: 'Today', days };
  if (days === 1) return { text: 'Tomorrow', days };
  return { text: readDay(due)!.format(days > 1 && days < 7 ? 'ddd' : 'MMM D'), days };
}
