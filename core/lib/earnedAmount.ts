import type { Timer } from '../records/timer.ts';
import { addAmounts } from './money.ts';
import { workerRate } from './workerRate.ts';

type PaidTime = Pick<Timer, 'duration' | 'user_rate' | 'user'>;

/** What a worker earns with a timer, in dollars. Each begun cent is paid. */
export function earnedAmount(timer: PaidTime): number {
  // The millionth of a cent is what a product of decimals may be too high.
  return Math.max(0, Math.ceil((timer.duration / 3600) * workerRate(timer) * 100 - 0.000001)) / 100;
}

export function totalEarned(timers: readonly PaidTime[]): number {
  return addAmounts(timers.map(earnedAmount));
}
