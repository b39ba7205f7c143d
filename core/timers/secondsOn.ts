import type { Timer } from '../records/timer.ts';
import { lastStart } from './lastStart.ts';

/** What is needed to tell the time on a timer. */
export type Ticking = Pick<Timer, 'status' | 'duration' | 'created_at' | 'restarted_at'>;

/**
 * The whole seconds on a timer at a moment, in milliseconds since 1970: those since its last start count while it runs.
 * So a total is the sum of what the cards show, and a stopped timer keeps what it showed.
 */
export function secondsOn(timer: Ticking, moment: number): number {
  const start = timer.status === 'running' ? lastStart(timer) : undefined;
  const sinceStart = start === undefined ? 0 : Math.floor((moment - start) / 1000);
  return Math.max(Number(timer.duration) || 0, 0) + Math.max(sinceStart, 0);
}
