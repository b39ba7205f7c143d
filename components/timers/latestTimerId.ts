import type { Timer } from '#core/records/timer.ts';

/** Timers made after these have a higher one. 0 without any. */
export function latestTimerId(timers: readonly Timer[]): Timer['id'] {
  return timers.reduce((latest, { id }) => Math.max(latest, id), 0);
}
