import { timeToHours } from '#core/lib/durations.ts';
import { roundToCents } from '#core/lib/money.ts';

/** What hours cost, to the cent. Only their hundredths count. */
export function costAtRate(hours: number | null, rate: number): number {
  const seconds = Math.round((hours ?? 0) * 3600);
  return roundToCents(timeToHours(seconds) * rate);
}
