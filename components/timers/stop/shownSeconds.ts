import type { Timer } from '#core/records/timer.ts';
import { secondsOn } from '#core/timers/secondsOn.ts';
import { pendingStops } from './pendingStops.ts';

/** The seconds on a timer at a moment, as it shows them: from a click on "stop" on those of the click, also until the server has it. */
export const shownSeconds = (timer: Timer, moment: number): number =>
  pendingStops.of(timer)?.seconds ?? secondsOn(timer, moment);
