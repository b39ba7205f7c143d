import { withFewAtOnce } from '#core/lib/withFewAtOnce.ts';
import type { ServiceFailure, ServiceResult } from '#core/records/result.ts';
import type { Timer } from '#core/records/timer.ts';
import { getInvoiceableTimers } from '#core/services/timerLists.ts';
import { getTimer } from '#core/services/timers.ts';

/** Asks the server how some timers are by now, whatever the page lists. */
export async function loadTimersAnew(timers: readonly Timer[]) {
  const ids = new Set(timers.map(({ id }) => id));
  const answer = await getInvoiceableTimers({ anytime: true, show_reviewed: 1 });
  return answer.success ? { ...answer, timers: answer.timers.filter(({ id }) => ids.has(id)) } : answer;
}

/** The same timers with the rates of their own: the list has the default where a timer has none. */
export async function withOwnRates(
  timers: readonly Timer[],
): Promise<ServiceResult<{ readonly timers: readonly Timer[] }>> {
  const ownRates = new Map<Timer['id'], number | null>();
  let failure: ServiceFailure | undefined;
  const unclear = timers.filter(
    ({ client_rate, default_client_rate, is_item }) => !is_item && client_rate === default_client_rate,
  );
  await withFewAtOnce(unclear, async ({ id }) => {
    const answer = await getTimer(id);
    if (answer.success) ownRates.set(id, answer.client_rate);
    else failure ??= answer;
  });
  if (failure) return failure;
  return {
    success: true,
    timers: timers.map((timer) => {
      const own = ownRates.get(timer.id);
      return own === undefined ? timer : { ...timer, client_rate: own };
    }),
  };
}
