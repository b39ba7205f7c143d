import { present } from '../lib/clock.ts';
import { secondsOn, type Ticking } from './secondsOn.ts';

/** The time on a timer at the moment, in whole hours or minutes: "2h", "45m". */
export function shortDurationLabel(timer: Ticking): string {
  const minutes = Math.trunc(secondsOn(timer, present()) / 60);
  return minutes < 60 ? `${minutes}m` : `${Math.trunc(minutes / 60)}h`;
}
