import { nextId } from '../../rows.ts';
import type { TimerRecords } from './timerRecords.ts';

/** The history remembers deleted timers, whose ids some page may still hold. */
export function nextTimerId({ timers, timerHistory }: TimerRecords): number {
  return Math.max(nextId(timers), nextId(timerHistory.map((entry) => ({ id: entry.timer_id }))));
}
