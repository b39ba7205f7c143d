import { timeToHours } from '#core/lib/durations.ts';
import { roundToCents } from '#core/lib/money.ts';
import type { Timer } from '#core/records/timer.ts';

type Paid = Pick<Timer, 'duration' | 'user_rate'>;

/** Dollars with fractions of a cent. */
function exactly({ duration, user_rate }: Paid): number {
  return (user_rate ?? 0) * timeToHours(duration || 0);
}

/** What a timer earned, to the cent. */
export function earnedBy(timer: Paid): number {
  return roundToCents(exactly(timer));
}

/** Cents are rounded once, so the sum of the timers' own amounts can differ from it. */
export function totalEarnedBy(timers: readonly Paid[]): number {
  return roundToCents(timers.reduce((sum, timer) => sum + exactly(timer), 0));
}
