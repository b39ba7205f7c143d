import { totalEarned } from '#core/lib/earnedAmount.ts';
import type { Timer } from '#core/records/timer.ts';
import { shownSeconds } from '../stop/shownSeconds.ts';

/** The time on all of the timers at a moment, in seconds, and what their people earn with it, in dollars. */
export function sumWork(timers: readonly Timer[], moment: number): { readonly seconds: number; readonly pay: number } {
  const worked = timers.map((timer) => ({ ...timer, duration: shownSeconds(timer, moment) }));
  return { seconds: worked.reduce((sum, { duration }) => sum + duration, 0), pay: totalEarned(worked) };
}
