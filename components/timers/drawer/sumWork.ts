import type { Timer } from '#core/records/timer.ts';
import { secondsOn, type Ticking } from '#core/timers/secondsOn.ts';

type Worked = Ticking & Pick<Timer, 'user_rate'>;

/** The time on all of the timers at a moment, in seconds, and what their people earn with it, in dollars. */
export function sumWork(timers: readonly Worked[], moment: number): { readonly seconds: number; readonly pay: number } {
  let seconds = 0;
  let pay = 0;
  for (const timer of timers) {
    const worked = secondsOn(timer, moment);
    seconds += worked;
    pay += (worked / 3600) * (Number(timer.user_rate) || 0);
  }
  return { seconds, pay };
}
