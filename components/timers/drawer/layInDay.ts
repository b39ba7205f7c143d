import { isEqualObject } from '#core/lib/equality.ts';
import type { Timer } from '#core/records/timer.ts';
import { addMissing } from '#core/store/lists.ts';
import { dayOf } from './dayOf.ts';

interface Known {
  readonly now: readonly Timer[];
  /** When the request was sent: what has changed, come or gone since then is newer than the answer. */
  readonly before: readonly Timer[];
}

/**
 * Brings the known timers up to a day as the server has it. What it lacks there is gone, unless it runs; the timers of
 * other days stay. One that is the same as before stays the same record, so that nothing is drawn again.
 */
export function layInDay({ now, before }: Known, day: string, answer: readonly Timer[]): readonly Timer[] {
  const loaded = byId(answer);
  const current = byId(now);
  const former = byId(before);
  const isNewer = (id: Timer['id']) => current.get(id) !== former.get(id);
  const kept = now.flatMap((timer) => {
    if (isNewer(timer.id)) return timer;
    const update = loaded.get(timer.id);
    if (update) return isEqualObject(update, timer) ? timer : update;
    return timer.status === 'running' || dayOf(timer) !== day ? timer : [];
  });
  return addMissing(
    kept,
    answer.filter(({ id }) => !isNewer(id)),
  );
}

function byId(timers: readonly Timer[]): ReadonlyMap<Timer['id'], Timer> {
  return new Map(timers.map((timer) => [timer.id, timer]));
}
