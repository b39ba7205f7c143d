import { sameId } from '#core/lib/sameId.ts';
import { dayIn } from '#core/lib/time.ts';
import type { Timer } from '#core/records/timer.ts';
import { dayOf } from './dayOf.ts';

type Counted = Pick<Timer, 'company_user_id' | 'status' | 'report_at'>;

/** A person's timers that count for today on the viewer's clock. One that runs is there whatever its day, and first. */
export function ownTimersOfToday<T extends Counted>(timers: readonly T[], companyUserId: number | undefined): T[] {
  const today = dayIn(0);
  const isRunning = (timer: T) => timer.status === 'running';
  return timers
    .filter((timer) => sameId(timer.company_user_id, companyUserId) && (isRunning(timer) || dayOf(timer) === today))
    .toSorted((one, other) => Number(isRunning(other)) - Number(isRunning(one)));
}
