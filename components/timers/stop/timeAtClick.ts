import { mayBeStale, present, startStopwatch } from '#core/lib/clock.ts';
import type { Timer } from '#core/records/timer.ts';
import { getTimer } from '#core/services/timers.ts';
import { secondsOn } from '#core/timers/secondsOn.ts';

/** The seconds on a timer when somebody clicked, by the stopwatch of that click. */
export function timeAtClick(timer: Timer, sinceClick = startStopwatch()) {
  const read = () => Math.round(secondsOn(timer, present() - sinceClick()));
  const seconds = read();
  // Any answer sets `present` right.
  const newest = mayBeStale() ? getTimer(timer.id) : undefined;
  return {
    /** By this machine's clock. */
    seconds,
    /** By the server's, as far as it can be reached. */
    checked: async () => ((await newest)?.success ? read() : seconds),
  };
}
