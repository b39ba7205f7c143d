import { sameId } from '../lib/sameId.ts';
import type { Timer } from '../records/timer.ts';
import { lastStart } from './lastStart.ts';

/** Whether the run in which a timer was seen has ended by now, though it may have been started again since. */
export function isRunOver(seen: Timer, timers: readonly Timer[]): boolean {
  const now = timers.find(({ id }) => sameId(id, seen.id));
  return now?.status !== 'running' || lastStart(now) !== lastStart(seen);
}
