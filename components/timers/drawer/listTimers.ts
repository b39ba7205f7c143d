import type { Timer } from '#core/records/timer.ts';
import { dayOf } from '../dayOf.ts';

type Listed = Pick<Timer, 'report_at' | 'status'>;

/** The timers of a day: what runs first, then the latest. What has run since an earlier day is in reach today as well. */
export function listTimers<T extends Listed>(timers: readonly T[], day: string, today: string): T[] {
  const isRunning = ({ status }: T) => status === 'running';
  return timers
    .filter((timer) => dayOf(timer) === day || (day === today && isRunning(timer)))
    .sort(
      (one, other) => Number(isRunning(other)) - Number(isRunning(one)) || other.report_at.localeCompare(one.report_at),
    );
}
