import type { Timer } from '#core/records/timer.ts';
import { dayOf } from '../dayOf.ts';

type Listed = Pick<Timer, 'id' | 'report_at' | 'status'>;

/** Whether it still runs though it counts for an earlier day. */
export function isCarriedOver(timer: Listed, today: string): boolean {
  return timer.status === 'running' && dayOf(timer) !== today;
}

/**
 * The timers of a day: what runs first, then the latest. What has run since an earlier day is in reach today as well. Those
 * `carriedOver` stay there when they are stopped: who had forgotten one corrects it next.
 */
export function listTimers<T extends Listed>(
  timers: readonly T[],
  day: string,
  today: string,
  carriedOver: readonly T['id'][] = [],
): T[] {
  const isHere = (timer: T) =>
    dayOf(timer) === day || (day === today && (isCarriedOver(timer, today) || carriedOver.includes(timer.id)));
  const rank = (timer: T) => (timer.status === 'running' ? 2 : Number(dayOf(timer) !== day));
  return timers
    .filter(isHere)
    .sort((one, other) => rank(other) - rank(one) || other.report_at.localeCompare(one.report_at));
}
