import { readInstant } from '#core/lib/time.ts';
import type { Timer } from '#core/records/timer.ts';

/** What is needed to tell the time on a timer. */
export type Ticking = Pick<Timer, 'status' | 'duration' | 'created_at' | 'restarted_at'>;

/**
 * The whole seconds on a timer at a moment, in milliseconds since 1970: those since its last start count while it runs.
 * So a total is the sum of what the cards show, and a stopped timer keeps what it showed.
 */
export function secondsOn({ status, duration, created_at, restarted_at }: Ticking, moment: number): number {
  const start = status === 'running' ? readInstant(restarted_at || created_at) : undefined;
  const sinceStart = start ? Math.floor((moment - start.valueOf()) / 1000) : 0;
  return Math.max(Number(duration) || 0, 0) + Math.max(sinceStart, 0);
}
