import { totalEarned } from '#core/lib/earnedAmount.ts';
import type { Timer } from '#core/records/timer.ts';

type PaidTimer = Pick<Timer, 'is_paid' | 'duration' | 'user_rate' | 'user'>;

/** What it means to mark timers as unpaid, of which some may never have been paid. */
export function unpaidWarning(timers: readonly PaidTimer[], writeMoney: (amount: number) => string): string {
  const paid = timers.filter(({ is_paid }) => is_paid);
  if (paid.length === 0) return 'None of them is paid.';
  const which = paid.length < timers.length ? `${paid.length} of them ${paid.length === 1 ? 'is' : 'are'} paid. ` : '';
  const earned = totalEarned(paid);
  // Time that a lump sum has paid may have a rate by now.
  return `${which}${earned > 0 ? writeMoney(earned) : 'This time'} can be paid again then.`;
}
