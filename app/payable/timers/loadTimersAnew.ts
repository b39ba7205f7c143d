import { dayIn, readInstant } from '#core/lib/time.ts';
import { withFewAtOnce } from '#core/lib/withFewAtOnce.ts';
import type { ServiceFailure, ServiceResult } from '#core/records/result.ts';
import type { Timer } from '#core/records/timer.ts';
import type { TimesheetPayment } from '#core/records/timesheetPayment.ts';
import { getPayableTimers } from '#core/services/timerLists.ts';
import { getTimer } from '#core/services/timers.ts';

export type KnownTimer = Pick<Timer, 'id' | 'company_user_id'> & Partial<Pick<Timer, 'report_at'>>;

/**
 * Asks the server how some timers are by now, whatever the page lists, and for the payments to their people since then.
 * Those that are deleted are left out.
 */
export async function loadTimersAnew(
  timers: readonly KnownTimer[],
): Promise<ServiceResult<{ readonly timers: readonly Timer[]; readonly payments: readonly TimesheetPayment[] }>> {
  const user = [...new Set(timers.map(({ company_user_id }) => company_user_id))];
  const answer = await getPayableTimers({ is_invoiced: true, ...sinceFirst(timers), show_paid: true, user });
  if (!answer.success) return answer;
  const found = new Map(answer.timers.map((timer) => [timer.id, timer]));
  let failure: ServiceFailure | undefined;
  // They may be somebody else's or of an earlier day by now, or run again.
  await withFewAtOnce(
    timers.filter(({ id }) => !found.has(id)),
    async ({ id }) => {
      const single = await getTimer(id);
      if (single.success) found.set(id, single);
      else if (single.status !== 404) failure ??= single;
    },
  );
  return failure ?? { ...answer, timers: timers.flatMap(({ id }) => found.get(id) ?? []) };
}

/** The time from the first of them on: somebody may have years of it. */
function sinceFirst(timers: readonly KnownTimer[]) {
  const [first = ''] = timers.map(({ report_at = '' }) => report_at).sort();
  const day = readInstant(first)?.subtract(2, 'day'); // the company's clocks may be behind
  // Not the last day of all: where that ends in UTC is beyond what many servers can store.
  return day ? { start: day.format('YYYY-MM-DD'), end: dayIn(365) } : { anytime: true };
}
