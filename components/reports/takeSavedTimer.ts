import type { Timer } from '#core/records/timer.ts';
import { changeRow } from '#core/store/lists.ts';

/**
 * The list with a timer as it was saved in its dialog. A rate of 0 is one; only where the timer has none does the client
 * pay the default, as the list has it from the server.
 */
export function takeSavedTimer(timers: readonly Timer[], saved: Timer): readonly Timer[] {
  return changeRow(timers, saved.id, (listed) => ({
    ...saved,
    client_rate: saved.client_rate ?? saved.default_client_rate ?? listed.default_client_rate,
  }));
}
