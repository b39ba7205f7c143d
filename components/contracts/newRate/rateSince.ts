import type { Contract } from '#core/records/contract.ts';

/** The day on which the present rate began; empty when that isn't known. What is scheduled may leave it the same. */
export function rateSince({ rate, rate_history: periods }: Pick<Contract, 'rate' | 'rate_history'>): string {
  const latest = periods.findLastIndex((period) => period.rate === rate);
  const former = periods.findLastIndex((period, at) => at < latest && period.rate !== rate);
  return (latest >= 0 && periods[former + 1]?.start_date) || '';
}
