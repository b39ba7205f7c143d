import { roundUp } from '#core/lib/money.ts';
import type { Timer } from '#core/records/timer.ts';

type Paid = Pick<Timer, 'duration' | 'user_rate'>;

/** Dollars, from hours rounded to hundredths. */
function exactEarnings({ duration, user_rate }: Paid): number {
  return (user_rate ?? 0) * roundUp((duration || 0) / 3600);
}

/** What a timer earned, to the cent. */
export function earnedBy(timer: Paid): number {
  return roundUp(exactEarnings(timer));
}

/** Seconds and dollars of all; cents are rounded once, so the sum of the timers' own amounts can differ from it. */
export function totalsOf(timers: readonly Paid[]): { readonly seconds: number; readonly earned: number } {
  return {
    seconds: timers.reduce((sum, { duration }) => sum + (duration || 0), 0),
    earned: timers.reduce((sum, timer) => sum + exactEarnings(timer), 0),
  };
}
