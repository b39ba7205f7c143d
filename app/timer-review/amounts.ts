import { timeToHours } from '#core/lib/durations.ts';
import { roundToCents } from '#core/lib/money.ts';

/** "1234.50". */
export function withCents(value: number): string {
  return roundToCents(value).toFixed(2);
}

/** What the hours cost, and the rate: "$99.75 ($75.00)". */
export function costAtRate(hours: number | null, rate: number): string {
  const seconds = Math.round((hours ?? 0) * 3600);
  return `$${withCents(timeToHours(seconds) * rate)} ($${withCents(rate)})`;
}
