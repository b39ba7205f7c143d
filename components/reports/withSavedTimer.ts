import type { Timer } from '#core/records/timer.ts';
import { changeRow } from '#core/store/lists.ts';

/** A report's timers with one as it was saved in its dialog. Reports count with the rate that applies. */
export function withSavedTimer(timers: readonly Timer[], saved: Timer): readonly Timer[] {
  return changeRow(timers, saved.id, (listed) => {
    const { client_rate, user_rate, default_client_rate, default_user_rate } = { ...listed, ...saved };
    return {
      ...saved,
      client_rate: isRate(client_rate) ? client_rate : default_client_rate,
      user_rate: isRate(user_rate) ? user_rate : default_user_rate,
    };
  });
}

function isRate(rate: number | null): boolean {
  return rate !== null && rate > 0;
}
