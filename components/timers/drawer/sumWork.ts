import { totalEarned } from '#core/lib/earnedAmount.ts';
import type { Timer } from '#core/records/timer.ts';
import { secondsOn, type Ticking } from '#core/timers/secondsOn.ts';

type Worked = Ticking & Pick<Timer, 'user_rate' | 'user'>;

/** The time on all of the timers at a moment, in seconds, and what their people earn with it, in dollars. */
export function sumWork(timers: readonly Worked[], moment: number): { readonly seconds: number; readonly pay: number } {
  const worked = timers.map((timer) => ({ ...timer, duration: secondsOn(timer, moment) }));
  return { seconds: worked.reduce((sum, { duration }) => sum + duration, 0), pay: totalEarned(worked) };
}
