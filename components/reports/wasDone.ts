import { isUnanswered } from '#core/api/isUnanswered.ts';
import type { ServiceFailure, ServiceResult } from '#core/records/result.ts';
import type { Timer } from '#core/records/timer.ts';

/** Asks the server how some timers are by now, whatever the page lists. Those that it no longer has are left out. */
export type LoadAnew = (timers: readonly Timer[]) => Promise<ServiceResult<{ readonly timers: readonly Timer[] }>>;

/** Whether a change of many timers was made although it failed: its answer may have been lost. */
export async function wasDone(
  failure: ServiceFailure,
  timers: readonly Timer[],
  isChanged: (now: Timer) => boolean,
  loadAnew: LoadAnew,
): Promise<boolean> {
  if (!isUnanswered(failure)) return false;
  const now = await loadAnew(timers);
  return now.success && now.timers.length === timers.length && now.timers.every(isChanged);
}
