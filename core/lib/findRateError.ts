import type { Timer } from '../records/timer.ts';
import { totalEarned } from './earnedAmount.ts';
import { listed } from './listed.ts';
import { lacksRate } from './workerRate.ts';

type PaidTime = Pick<Timer, 'company_user_id' | 'duration' | 'user_rate' | 'user'>;

/**
 * Why time can't be paid with an amount because some of it has no rate; nothing where it can. One person can get a lump sum
 * for it: any amount above what their other time earned.
 */
export function findRateError(
  timers: readonly PaidTime[],
  amount: number,
  nameOf: (companyUserId: Timer['company_user_id']) => string,
): string | undefined {
  const unrated = [...new Set(timers.filter(lacksRate).map((timer) => timer.company_user_id))];
  const isForOne = timers.every((timer) => timer.company_user_id === unrated[0]);
  const earned = totalEarned(timers);
  if (unrated.length === 0 || (isForOne && amount > earned)) return undefined;
  const who = `${listed(unrated.map(nameOf))} ${unrated.length > 1 ? 'have' : 'has'} no rate yet.`;
  if (!isForOne) return `${who} Set it first.`;
  return `${who} Set it first, or enter a lump sum${earned > 0 ? ' above what the other time earned' : ''}.`;
}
