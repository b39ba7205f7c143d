import type { Timer } from '#core/records/timer.ts';
import { getPayableTimers } from '#core/services/timerLists.ts';

export type KnownTimer = Pick<Timer, 'id' | 'company_user_id'>;

/** Asks the server how some timers are by now, whatever the page lists. */
export async function loadTimersAnew(timers: readonly KnownTimer[]) {
  const ids = new Set(timers.map(({ id }) => id));
  const user = [...new Set(timers.map(({ company_user_id }) => company_user_id))];
  const answer = await getPayableTimers({ is_invoiced: true, anytime: true, show_paid: true, user });
  return answer.success ? { ...answer, timers: answer.timers.filter(({ id }) => ids.has(id)) } : answer;
}
