import { totalEarned } from '#core/lib/earnedAmount.ts';
import type { Records } from '../../records.ts';
import type { TimerRow } from '../time/timerRecords.ts';
import { timerTerms } from '../time/timerTerms.ts';

/** What people earn with these timers, in dollars: the same sum that pages show for them. */
export function payFor(timers: readonly TimerRow[], records: Records): number {
  return totalEarned(withDefaultRates(timers, records));
}

/** The timers with what their people earn where nothing else was said, as pages have them. */
export function withDefaultRates(timers: readonly TimerRow[], records: Records) {
  return timers.map((row) => ({
    ...row,
    user: { default_user_rate: row.user_rate ?? timerTerms(row, records).workerRate },
  }));
}
