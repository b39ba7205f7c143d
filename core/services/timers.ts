import { api } from '../api/ApiClient.ts';
import { exactAmounts } from '../lib/exactAmounts.ts';
import type { Timer } from '../records/timer.ts';

/** Timers of the person and of those whose time the person may see; of one day when `date` is given. */
export function getTimers(params: { readonly date?: string; readonly timezone?: string } = {}) {
  return api.get<{ timers: Timer[]; other_timers: Timer[] }>('timers', params).then(exactAmounts);
}
