import { sameId } from '#core/lib/sameId.ts';
import { now, readInstant } from '#core/lib/time.ts';
import type { Timer } from '#core/records/timer.ts';

type Counted = Pick<Timer, 'company_user_id' | 'status' | 'report_at'>;

/** A person's timers that count for today on the viewer's clock. One that runs is there whatever its day, and first. */
export function ownTimersOfToday<T extends Counted>(timers: readonly T[], companyUserId: number | undefined): T[] {
  const today = now();
  const isRunning = (timer: T) => timer.status === 'running';
  return timers
    .filter((timer) => sameId(timer.company_user_id, companyUserId))
    .filter((timer) => isRunning(timer) || readInstant(timer.report_at)?.isSame(today, 'day'))
    .toSorted((one, other) => Number(isRunning(other)) - Number(isRunning(one)));
}
