/*
 * Words a period by which of its ends are set; an empty end counts as open.
 */
import type { Period } from '#core/services/moneyReports.ts';

/** "the days since 2026-11-01" */
export function periodText({ from, to }: Period): string {
  if (from && to) return `the days from ${from} to ${to}`;
  if (from) return `the days since ${from}`;
  return to ? `the days until ${to}` : 'all days';
}
