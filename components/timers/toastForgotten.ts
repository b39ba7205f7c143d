import { timeToString } from '#core/lib/durations.ts';
import { sameId } from '#core/lib/sameId.ts';
import { dayIn, readInstant } from '#core/lib/time.ts';
import type { Timer } from '#core/records/timer.ts';
import type { ChangedTimers } from '#core/services/timers.ts';
import { toastWarning, toastWithStep } from '#ui/toasts/toasts.ts';
import { dayOf } from './dayOf.ts';
import { timerSubject } from './timerSubject.ts';

/** Milliseconds. Unread, it costs a day's work. */
const DURATION_MS = 30_000;

/**
 * Names the person's own timers of an earlier day that the start of another one has ended: they had forgotten them. `before`
 * are those that the page knew until then: the answer to a repeated start names all timers of these days, also those that
 * were stopped long ago.
 */
export function toastForgotten(
  { timer, timers = [], ended_elsewhere = [] }: ChangedTimers,
  before: readonly Timer[],
  edit: (id: Timer['id']) => void,
): void {
  const isOfEarlierDay = (ended: Pick<Timer, 'report_at'>) => dayOf(ended) < dayIn(0);
  for (const ended of timers.filter(isOfEarlierDay)) {
    const known = before.find(({ id }) => sameId(id, ended.id));
    const hasMore = ended.status !== 'running' && ended.duration > (known?.duration ?? 0);
    if (!hasMore || !sameId(ended.company_user_id, timer.company_user_id)) continue;
    const subject = timerSubject(ended);
    const text = textOf(ended, subject ? ` on “${subject}”` : '');
    toastWithStep(text, 'Edit', () => edit(ended.id), { duration: DURATION_MS });
  }
  for (const ended of ended_elsewhere.filter(isOfEarlierDay)) {
    toastWarning(textOf(ended, ` at ${ended.company_name}`), { autoClose: DURATION_MS });
  }
}

function textOf({ report_at, duration }: Pick<Timer, 'report_at' | 'duration'>, place: string): string {
  const day = readInstant(report_at)?.format('MMM D');
  return `Your timer of ${day}${place} ran until now. It has ${timeToString(duration)} h.`;
}
