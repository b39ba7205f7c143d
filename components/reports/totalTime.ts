import type { Timer } from '#core/records/timer.ts';

/** Seconds. */
export const totalTime = (timers: readonly Pick<Timer, 'duration'>[]): number =>
  timers.reduce((sum, { duration }) => sum + (duration || 0), 0);
