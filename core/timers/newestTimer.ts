import type { ServiceResult } from '../records/result.ts';
import type { Timer } from '../records/timer.ts';
import { getTimer } from '../services/timers.ts';

/** A timer as the server has it by now, not in an older answer that is still under way; with the fields that it has in lists. */
export async function newestTimer(id: Timer['id']): Promise<ServiceResult<{ timer: Timer }>> {
  const answer = await getTimer(id, new AbortController().signal);
  if (!answer.success) return answer;
  const { success, message: _message, effective_default_client_rate: _rate, ...timer } = answer;
  return { success, timer };
}
