import { sameId } from '#core/lib/sameId.ts';
import { dayIn } from '#core/lib/time.ts';
import type { Timer } from '#core/records/timer.ts';
import type { ChangedTimers } from '#core/services/timers.ts';
import { dayOf } from './dayOf.ts';

/**
 * The person's own timers of an earlier day that the start of another one has ended. `before` are those that the page knew
 * until then: the answer to a repeated start names all timers of these days, also those that were stopped long ago.
 */
export function forgottenTimers({ timer, timers = [] }: ChangedTimers, before: readonly Timer[]): readonly Timer[] {
  const today = dayIn(0);
  return timers.filter((other) => {
    const known = before.find(({ id }) => sameId(id, other.id));
    const hasMore = other.status !== 'running' && other.duration > (known?.duration ?? 0);
    return hasMore && dayOf(other) < today && sameId(other.company_user_id, timer.company_user_id);
  });
}
