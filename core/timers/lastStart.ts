import { momentOf } from '../lib/clock.ts';
import type { Timer } from '../records/timer.ts';

/** When a timer last began to run, in milliseconds since 1970. */
export function lastStart({
  restarted_at,
  created_at,
}: Pick<Timer, 'restarted_at' | 'created_at'>): number | undefined {
  return momentOf(restarted_at || created_at);
}
