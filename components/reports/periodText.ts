import type { Period } from '#core/services/moneyReports.ts';

/** The days of a period, in words that follow what happened on them. */
export function periodText({ from, to }: Period): string {
  if (from && to) return `from ${from} to ${to}`;
  if (from) return `since ${from}`;
  return to ? `until ${to}` : 'on any day';
}
