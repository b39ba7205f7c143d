import { timeToHours } from '#core/lib/durations.ts';
import { roundToCents } from '#core/lib/money.ts';
import type { Timer } from '#core/records/timer.ts';

/** What a client pays for a timer, in dollars. Only hundredths of hours are billed. */
export function clientAmount({
  duration,
  invoice_duration,
  client_rate,
}: Pick<Timer, 'duration' | 'invoice_duration' | 'client_rate'>): number {
  return roundToCents((client_rate ?? 0) * timeToHours(invoice_duration || duration));
}
